using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Stages;

namespace Tolvane.Services;

/// Ads that the player asks for, because they give something. Without a network to show them a practice ad runs its time.
public sealed class RewardedAdController : Component
{
    public enum Placement { VICTORY, GAME_OVER }

    const float PracticeSeconds = 3;

    public static void Show(Placement placement, Action? onFinished, Action? onFailed)
    {
        if (GlobalSettings.forceAdmobFail) onFailed?.Invoke();
        else App.Current.Add(new($"ad {placement}") { Components = { new RewardedAdController { onFinished = onFinished } } });
    }

    Action? onFinished;

    protected override void Start() => StartRoutine(Run());

    IEnumerator<Wait> Run()
    {
        // Held until the very end, since the ad is part of the game's own window.
        Publish(new PauseGameSignal(WithPauseUI: false));
        var text = LocalizationTermConstants.GetLocalized("PRACTICE AD");
        for (var time = 0f; time < PracticeSeconds; time += Time.RealDelta)
        {
            LoadingScreen.Show(1, new(time / PracticeSeconds, text));
            yield return Wait.Frame;
        }
        LoadingScreen.Close();
        Publish(new AdCloseSignal(AdType.Rewarded));
        onFinished?.Invoke();
        Node.Destroy();
    }
}
