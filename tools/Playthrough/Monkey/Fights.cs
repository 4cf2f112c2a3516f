using Tolvane.Brawlers;
using Tolvane.Content.Autoplay;
using Tolvane.Core;
using Tolvane.Stages;
using Tolvane.Tutorial;

namespace Tolvane.Playthrough;

/// Random input wins no battle, so the bot fights for a while now and then. It stops at every card, pause and line: those are the monkey's.
sealed class Fights(Session session)
{
    public bool IsOn => !BattlePause.IsOn && DialogueBox.instance is not { IsVisible: true, isClickable: true }
        && PlayerCharacterContainer.currentPlayer?.GetController() is { hasControl: true };

    /// Not the prologue, whose script must run to its end.
    public bool CanBeWon => IsOn && Stage.instance is { isComplete: false } && GameManager.GetSelectedStageInfo() is { isTutorial: false };

    public void Win()
    {
        session.Hands.Note($"stage {GameManager.GetSelectedStageInfo()!.Name} is won for it");
        Stage.instance!.CheckComplete();
    }

    /// The way to defeats and revives.
    public void LookOn(double seconds)
    {
        session.Hands.Note($"does nothing for up to {seconds} s");
        session.Until(() => !IsOn, seconds);
    }

    public void LetBotFight(double seconds, Func<bool> mustStop)
    {
        session.Hands.Note($"the bot fights for up to {seconds} s");
        var player = PlayerCharacterContainer.currentPlayer!;
        var bot = BattleBot.Of(player);
        bot.Enabled = true;
        session.Until(() => mustStop() || !IsOn || PlayerCharacterContainer.currentPlayer != player, seconds);
        if (!bot.IsDestroyed) bot.Enabled = false;
    }
}
