using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Interface;

/// <summary>Reports the press and release of the button on its node. Add it after the button, so that the button handles them first.</summary>
public sealed class CustomButton : Component, IPressHandler
{
    public Action? pointerDownAction;
    public Action? pointerUpAction;

    public Button button => Get<Button>();

    public void OnPointerDown(Pointer pointer) => pointerDownAction?.Invoke();
    public void OnPointerUp(Pointer pointer) => pointerUpAction?.Invoke();
}
