using System.Globalization;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Engine.Outside;

namespace Tolvane.Services;

/// A full-screen practice ad. The whole game stands still beneath it, and it closes by itself. It waits for a player who has left
/// the window, or the fight would go on without one.
public sealed class PracticeAdPoster : Component, ICover
{
    public const float Seconds = 3;

    public Text secondsLeft = null!;

    /// Shrinks as the time runs out.
    public SceneNode timeBar = null!;

    /// Rocks to and fro.
    public SceneNode picture = null!;

    Action onClosed = null!;
    float shownFor;
    int count;

    public void Open(Action onClosed)
    {
        this.onClosed = onClosed;
        // They would stand still like everything else, unseen.
        var entrances = new List<Entrance>();
        Node.FindAllDownwards(entrances, includeInactive: true);
        foreach (var entrance in entrances) entrance.Finish();
        App.Cover = this;
        Pass(0);
    }

    public void Pass(float seconds)
    {
        if (App.Input.HasFocus) shownFor += seconds;
        if (shownFor >= Seconds)
        {
            App.Cover = null;
            Node.Destroy();
            onClosed();
            return;
        }
        timeBar.Scale = new(1 - shownFor / Seconds, 1);
        picture.Rotation = 2 * MathF.Sin(shownFor * 4);
        var left = (int)MathF.Ceiling(Seconds - shownFor);
        if (left != count) secondsLeft.Content = left.ToString(CultureInfo.InvariantCulture);
        count = left;
    }
}
