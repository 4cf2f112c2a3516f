using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Progression;

namespace Tolvane.Economy;

/// The stored streak of daily jars, with a reward for each step. No jar counts towards it yet.
public sealed class GachaStreak(ItemAmountPair[] rewards)
{
    /// At 0 the streak never grows past its first step.
    public const int maxStreak = 0;
    const int FirstStep = 1;

    public int streak => DataManager.GetGachaStreak();

    /// When the streak last changed.
    public DateTime lastDate => DataManager.GetLastGachaStreakDate();

    /// Steps beyond the list give its last reward. A streak of 0 gives none.
    public ItemAmountPair? GetReward() => rewards.ElementAtOrDefault(Math.Min(streak - 1, rewards.Length - 1));

    public void Reset() => Store(FirstStep);
    public void Increment() => Store(Math.Min(streak, maxStreak) + 1);
    public void Decrement() => Store(Math.Max(0, streak - 1));

    static void Store(int streak)
    {
        DataManager.SaveGachaStreak(streak);
        DataManager.SaveLastGachaStreakDate(App.Current.Clock.Now);
    }
}
