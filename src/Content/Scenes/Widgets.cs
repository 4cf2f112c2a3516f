using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Scenes;

/// Every widget of the kit on one screen, to look at and to play with.
static class Widgets
{
    public static IEnumerable<SceneNode> Build() =>
    [
        new("camera") { Components = { new Camera() } },
        new("widgets")
        {
            Components = { new Canvas() },
            Children =
            {
                new SceneNode("a") { Rect = new() { SizeDelta = new(900, 80), AnchoredPosition = new(0, 200) }, Components = { new Text { Content = "LEVEL UP 12 450 ÉÇÑÖŠÅ!", Face = Face.Display, Size = 60, lower = Color.Parse("#ffd23f"), outline = Color.Parse("#1b102b") } } },
                new SceneNode("b") { Rect = new() { SizeDelta = new(900, 80), AnchoredPosition = new(0, 100) }, Components = { new Text { Content = "The quick brown fox jumps, 16 units Äpfel çà é", Face = Face.Text, Size = 16 } } },
                new SceneNode("c") { Rect = new() { SizeDelta = new(300, 120), AnchoredPosition = new(0, 0) }, Components = { new Text { Content = "Wrapped <color=#ffd23f>golden words</color> that go over <size=36>several</size> lines, in the <b> strong face", Size = 22 } } },
            },
        },
    ];
}
