using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus;

/// Lets the back key press the newest button that stands for "back". Lives in the scene whose buttons it knows.
public sealed class BackButtonListener : Component
{
    readonly List<BackButtonHandler> handlers = [];

    public static BackButtonListener? instance => App.Current.Single<BackButtonListener>();

    /// Something on the screen answers the key.
    public static bool IsAwaited => instance is { handlers.Count: > 0 };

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
        if (BackKey.IsHeld) return;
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

/// What keeps the back key from doing anything: a running dialogue, a chest that opens.
public static class BackKey
{
    sealed class State
    {
        public readonly List<Func<bool>> Holders = [];
    }

    /// Asked at every press; for things that live as long as the game.
    public static void HoldWhile(Func<bool> isBusy) => App.Current.State<State>().Holders.Add(isBusy);

    public static bool IsHeld => App.Current.State<State>().Holders.Exists(static isBusy => isBusy());
}
