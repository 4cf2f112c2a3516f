using Tolvane.Core.Wiring;
using Tolvane.Engine;

namespace Tolvane.Quests.BeginnerQuestSystem;

/// Whether the track is open, and until when.
public sealed class MainModel
{
    public Action<bool>? onUnlockChange { get; set; }
    public Action<DateTime>? onStartDateChange { get; set; }

    /// In days.
    public int dayDuration { get; set; }

    public bool unlocked
    {
        get;
        set
        {
            field = value;
            onUnlockChange?.Invoke(value);
        }
    }

    public DateTime startDate
    {
        get;
        set
        {
            field = value;
            onStartDateChange?.Invoke(value);
        }
    }

    public DateTime endDate => startDate.AddDays(dayDuration);
    public bool ended => endDate <= App.Current.Clock.Now;
}

/// The located service that holds the beginner track's model.
public sealed class BeginnerQuestModelProvider : IService
{
    public MainModel? model { get; set; }

    public Type GetServiceType() => typeof(BeginnerQuestModelProvider);
}
