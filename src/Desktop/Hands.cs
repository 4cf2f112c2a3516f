using Microsoft.Xna.Framework.Input;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using ButtonState = Microsoft.Xna.Framework.Input.ButtonState;

namespace Tolvane.Desktop;

/// Reports mouse, keys and typed letters to the game: only what changed.
public sealed class Hands
{
    readonly App app;
    readonly HashSet<Keys> held = [];
    readonly List<Keys> released = [];
    MouseState mouse;
    bool isHolding;

    public Hands(App app, Microsoft.Xna.Framework.GameWindow window)
    {
        this.app = app;
        window.TextInput += (_, typed) => app.Input.Type(typed.Character);
    }

    public void Read(bool hasFocus)
    {
        app.Input.SetFocus(hasFocus);
        if (!hasFocus)
        {
            held.Clear();
            isHolding = false;
            return;
        }
        ReadMouse(Mouse.GetState());
        ReadKeys(Keyboard.GetState());
    }

    void ReadMouse(MouseState now)
    {
        // The window counts y from the top, the game from the bottom.
        var at = new System.Numerics.Vector2(now.X, app.Screen.Height - now.Y);
        if (now.Position != mouse.Position) app.Input.Move(Inputs.Mouse, at);
        if (now.ScrollWheelValue != mouse.ScrollWheelValue) app.Input.Scroll((now.ScrollWheelValue - mouse.ScrollWheelValue) / 120f);
        mouse = now;
        var isDown = now.LeftButton == ButtonState.Pressed;
        if (isDown == isHolding) return;
        isHolding = isDown;
        if (isDown) app.Input.Press(Inputs.Mouse, at);
        else app.Input.Release(Inputs.Mouse);
    }

    void ReadKeys(KeyboardState now)
    {
        foreach (var key in held)
            if (now.IsKeyUp(key)) released.Add(key);
        foreach (var key in released)
        {
            held.Remove(key);
            app.Input.KeyUp(Translate(key));
        }
        released.Clear();
        if (now.GetPressedKeyCount() == held.Count) return;
        foreach (var key in now.GetPressedKeys())
            if (held.Add(key)) app.Input.KeyDown(Translate(key));
    }

    static Key Translate(Keys key) => key switch
    {
        >= Keys.A and <= Keys.Z => Key.A + (key - Keys.A),
        >= Keys.D0 and <= Keys.D9 => Key.D0 + (key - Keys.D0),
        >= Keys.NumPad0 and <= Keys.NumPad9 => Key.D0 + (key - Keys.NumPad0),
        >= Keys.F1 and <= Keys.F12 => Key.F1 + (key - Keys.F1),
        Keys.Left => Key.Left,
        Keys.Right => Key.Right,
        Keys.Up => Key.Up,
        Keys.Down => Key.Down,
        Keys.Escape => Key.Escape,
        Keys.Enter => Key.Enter,
        Keys.Space => Key.Space,
        Keys.Tab => Key.Tab,
        Keys.Back => Key.Backspace,
        Keys.Delete => Key.Delete,
        Keys.Home => Key.Home,
        Keys.End => Key.End,
        Keys.PageUp => Key.PageUp,
        Keys.PageDown => Key.PageDown,
        Keys.LeftShift or Keys.RightShift => Key.Shift,
        Keys.LeftControl or Keys.RightControl => Key.Control,
        Keys.LeftAlt or Keys.RightAlt => Key.Alt,
        Keys.OemTilde => Key.Backquote,
        Keys.OemMinus => Key.Minus,
        Keys.OemPlus => Key.Equals,
        _ => Key.None,
    };
}
