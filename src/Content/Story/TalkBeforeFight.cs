using Tolvane.Brawlers;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Stages;
using Tolvane.Stages.Screens;
using Tolvane.Tutorial;

namespace Tolvane.Content.Story;

/// Plays a dialogue while both sides and the stage's clock stand still. A boss's banner waits for its end.
sealed class TalkBeforeFight : Event
{
    /// A section is still fading in when the brawler gets control.
    const float FadeSeconds = 0.4f;

    /// Of a burst that was begun on the way in. Who has only wound up for a blow may stand like that for ever.
    const float LongestBlow = 4;

    public Dialogue dialogue = null!;

    static bool IsBrawlerReady =>
        !LoadingScreen.IsVisible && !PauseButton.isPaused && PlayerCharacterContainer.currentPlayer?.GetController() is { hasControl: true };

    public override void Activate() => StartRoutine(Play());

    IEnumerator<Wait> Play()
    {
        // A boss that wakes at the end of its banner needs to see the fight begin.
        yield return Wait.Frames(2);
        StageModel.Current.PauseEnemies = true;
        Stage.instance!.PauseTimer();
        while (!IsBrawlerReady) yield return Wait.Frame;
        StageModel.Current.PausePlayers = true;
        yield return Wait.Seconds(FadeSeconds);
        for (var time = 0f; time < LongestBlow && PlayerCharacterContainer.currentPlayer is { action.isAttacking: true }; time += Time.Delta)
            yield return Wait.Frame;
        while (PauseButton.isPaused) yield return Wait.Frame;
        dialogue.StartThisDialogue();
        while (DialogueBox.instance!.IsVisible) yield return Wait.Frame;
        BossBattleUI.ResumeAllActions();
        Stage.instance.ContinueTimer();
    }
}
