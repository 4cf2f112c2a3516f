using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Brawlers;

/// A press of a battle button that came too early: the brawler came in, lay, flew, struck or flinched, or the button still recharged. It
/// counts as soon as he can act, but not after something else has come between: a pause, a swap, a scene, the fight's end.
public struct KeptPress(float patience)
{
    Player? player;
    double expiry;

    public readonly bool IsWaiting => player != null;

    public void Keep(Player by)
    {
        player = by;
        expiry = App.Current.Time.Now + patience;
    }

    public void Forget() => player = null;

    /// To be asked in every frame.
    public void ForgetIfLate()
    {
        if (player == null) return;
        // Whoever comes in can do nothing before he has arrived.
        if (player.playerAction.isEntering) Keep(player);
        var isWanted = player == PlayerCharacterContainer.currentPlayer && player is { action.isDead: false }
            && (player.playerAction.isEntering || player.GetController() is { hasControl: true });
        if (!isWanted || BattlePause.IsOn || BaseStage.IsBrawlerSafe || App.Current.Time.HasCome(expiry)) Forget();
    }
}
