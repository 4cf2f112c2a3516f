using Tolvane.Core;
using Tolvane.Core.Sound;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Tutorial;

namespace Tolvane.Menus;

/// Lets the back key press the newest button that stands for "back". Lives in the scene whose buttons it knows.
public sealed class BackButtonListener : ObservableMonoBehavior
{
    readonly List<BackButtonHandler> handlers = [];

    public static BackButtonListener? instance => App.Current.Single<BackButtonListener>();

    /// Something on the screen answers the key.
    public static bool IsAwaited => instance is { handlers.Count: > 0 };

    /// The back key does nothing during a dialogue, while a jar is opened, or under the loading overlay, which stops touches too.
    public static bool IsKeyIgnored =>
        DialogueBox.instance is { IsVisible: true } || GachaMenu.instance is { IsBusy: true } || LoadingScreen.IsVisible;

    protected override void Awake()
    {
        BecomeSingle<BackButtonListener>();
        App.Interface.BackPressed += OnBack;
    }

    protected override void OnDestroy() => App.Interface.BackPressed -= OnBack;

    public static void AddHandler(BackButtonHandler handler)
    {
        if (!handler.Node.IsActiveInTree) return;
        App.Current.SingleOrNew<BackButtonListener>("Back Button Listener").handlers.Add(handler);
    }

    public static void RemoveHandler(BackButtonHandler handler) => instance?.handlers.RemoveAll(other => other == handler);

    void OnBack()
    {
        if (IsKeyIgnored) return;
        handlers.RemoveAll(static handler => handler.IsDestroyed);
        if (handlers.Count > 0) handlers[^1].OnClick();
    }
}

/// On a button that the back key may press while it is the newest one on the screen.
public sealed class BackButtonHandler : Component
{
    Button button = null!;

    protected override void Awake() => button = Get<Button>();
    protected override void OnEnable() => BackButtonListener.AddHandler(this);
    protected override void OnDisable() => BackButtonListener.RemoveHandler(this);

    /// A button that cannot be used swallows the key.
    public void OnClick()
    {
        if (!button.IsInteractable) return;
        Find<ButtonSfx>()?.Play();
        button.Click();
    }
}
