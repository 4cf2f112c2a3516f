using System.Numerics;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Settings;

namespace Tolvane.Engine.Puppets;

/// Shows a figure at its node: feet at the node's place, facing right until a negative scale mirrors it.
public sealed class PuppetRenderer : Renderer
{
    /// A fighter's name, or a path like "props/crate".
    public string figure = "";
    public string skin = "";

    /// Parts that belong to views are drawn in these only.
    public string views = "whole";
    public float opacity = 1;

    /// The node that stays on the floor while this one jumps; none for what never leaves it.
    public SceneNode? floor;

    Rig? rig;
    Puppet? puppet;
    Vector2 lastPlace;

    /// What can be seen of its state, on top of what its clip shows.
    public Condition Condition { get; set; }

    /// Made when first asked for, so that rules may read clips before anything is shown.
    public Puppet Puppet
    {
        get
        {
            if (puppet != null) return puppet;
            rig = App.State<Gallery>().Rig(figure, skin);
            puppet = new(rig.Figure);
            puppet.ShowViews(views);
            return puppet;
        }
    }

    /// Changes the clothes in play: another skin, or other views.
    public void Dress(string newSkin, string newViews)
    {
        (skin, views) = (newSkin, newViews);
        rig = App.State<Gallery>().Rig(figure, skin);
        Puppet.ShowViews(views);
    }

    protected internal override void Awake() => Puppet.Settle();

    protected internal override void OnEnable()
    {
        rig!.Need();
        lastPlace = Node.WorldPosition;
        Puppet.Settle();
    }

    /// Poses the figure; the seconds since the last call let hair and cloth swing.
    public void Show(Clip clip, float frame, float seconds)
    {
        if (seconds > 0)
        {
            var way = Node.WorldPosition - lastPlace;
            lastPlace = Node.WorldPosition;
            // A jump across the stage is no wind.
            var speed = way.Length() < 1 ? way * Puppet.UnitsPerWorldUnit / seconds : default;
            Puppet.Velocity = new(Node.World.M11 < 0 ? -speed.X : speed.X, -speed.Y);
        }
        Puppet.Show(clip, frame, seconds);
    }

    protected internal override void Draw(DrawList list, in View view)
    {
        if (opacity <= 0) return;
        var toScreen = ToScreen(view);
        if (!view.Shows(toScreen.Translation, 4 * view.PixelsPerUnit)) return;
        Puppet.Draw(rig!, list, toScreen, LightHere with { Opacity = opacity }, Condition);
    }

    protected internal override void DrawShadow(DrawList shadows, in View view)
    {
        if (opacity <= 0.3f) return;
        var toScreen = ToScreen(view);
        if (!view.Shows(toScreen.Translation, 4 * view.PixelsPerUnit)) return;
        var height = floor == null ? 0 : MathF.Max(0, Node.WorldPosition.Y - floor.WorldPosition.Y) * Puppet.UnitsPerWorldUnit;
        Puppet.DrawShadow(rig!, shadows, toScreen, height, Color.White);
    }

    Lighting LightHere => App.Find<SettingRenderer>()?.LightAt(Node.WorldPosition.X) ?? Lighting.Night;

    Matrix3x2 ToScreen(in View view) => Puppet.FigureToObject * Node.World * view.ToScreen;
}
