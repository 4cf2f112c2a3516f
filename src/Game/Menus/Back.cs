using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus;

/// One step back in the overworld: every full screen registers what that means while it is open.
public sealed class Back : Component
{
    Action? onClick;

    public static Back? instance => App.Current.Single<Back>();

    protected override void Awake() => BecomeSingle<Back>();

    public void Register(Action action) => onClick += action;
    public void Unregister(Action action) => onClick -= action;
    public void InvokeTop() => onClick.Raise(this);
}
