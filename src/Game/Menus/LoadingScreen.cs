using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus;

/// Lies over everything while the game waits. Calls do not nest: one Close takes it away.
public sealed class LoadingScreen : Component, IOutlivesRestart
{
    public readonly record struct LoadingInfo(float progress, string loadingMessage);

    public SceneNode panel = null!;
    public Graphic loadingOverlay = null!;
    public SceneNode loadingBar = null!;
    public Image loadingProgress = null!;
    public Text loadingText = null!;

    public static LoadingScreen? instance => App.Current.Single<LoadingScreen>();
    public static bool IsVisible => instance?.panel.IsActiveInTree ?? false;

    protected override void Awake() => BecomePersistentSingle<LoadingScreen>();

    protected override void Start()
    {
        // A step may have written its own line by now.
        if (loadingText.Content.Length == 0) loadingText.Term = LocalizationTermConstants.LOADING;
    }

    public static void Show(float overlayOpacity)
    {
        if (instance is not { } screen) return;
        screen.Open(overlayOpacity);
        screen.loadingBar.IsActive = false;
    }

    public static void Show(float overlayOpacity, LoadingInfo loadingInfo)
    {
        if (instance is not { } screen) return;
        screen.Open(overlayOpacity);
        screen.loadingBar.IsActive = true;
        screen.loadingProgress.Fill = loadingInfo.progress;
        screen.loadingText.Content = loadingInfo.loadingMessage;
    }

    public static void Close()
    {
        if (instance is not { } screen) return;
        screen.App.Log.Info("CLOSED");
        screen.panel.IsActive = false;
    }

    void Open(float opacity)
    {
        loadingOverlay.color = loadingOverlay.color.WithOpacity(opacity);
        panel.IsActive = true;
    }
}
