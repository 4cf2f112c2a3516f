using System.Numerics;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Puppets;

namespace Tolvane.Engine.Settings;

/// Shows the layers of a setting that lie behind the fighters, or those in front of them. The setting's left end and the floor's
/// middle line are at the node's place. The one behind also lays the fighters' shadows on the floor.
public sealed class SettingRenderer : Renderer
{
    /// Large parts on one page, so that a page stays small enough for every graphics card.
    const int LooksPerSheet = 16;

    /// The name of a .setting file.
    public string setting = "";
    public bool isInFront;

    readonly List<PartQuad> quads = [];
    SettingSheet[] sheets = [];

    public Setting Setting => sheets[0].Setting;

    protected internal override void Awake() => sheets = App.State<Gallery>().SettingSheets(setting, LooksPerSheet);

    protected internal override void OnEnable()
    {
        foreach (var sheet in sheets) sheet.Need();
    }

    /// How a figure is lit at a place of the world.
    public Lighting LightAt(float worldX)
    {
        // Written in pixels of a screen of 720 lines, on which a drawing unit of a figure has 0.56.
        const float pixelsPerUnit = 0.56f;
        var light = Setting.LightAt(worldX - Node.WorldPosition.X);
        return new(Plain(light.Ink), Plain(light.Rim), Plain(light.Near), Plain(light.Far)) { RimOffset = light.RimFrom / pixelsPerUnit };
    }

    protected internal override void Draw(DrawList list, in View view)
    {
        foreach (var sheet in sheets) sheet.Need();
        var map = view.ToScreen;
        var middle = (view.ScreenSize / 2 - map.Translation) / new Vector2(map.M11, map.M22);
        var camera = middle - Node.WorldPosition;
        Composer.Compose(Setting, camera, view.Time, isInFront, quads);
        var toScreen = Matrix3x2.CreateTranslation(Node.WorldPosition) * map;
        foreach (ref readonly var quad in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(quads)) DrawPart(list, view, quad, quad.ToWorld * toScreen);
        if (!isInFront) DrawShadows(list, view, Plain(Setting.LightAt(camera.X).Shadow));
    }

    void DrawPart(DrawList list, in View view, in PartQuad quad, in Matrix3x2 toScreen)
    {
        var sheet = sheets[quad.Look / LooksPerSheet];
        if (!sheet.IsReady) return;
        ref readonly var stamp = ref sheet.Stamps[quad.Look - sheet.FirstLook];
        if (stamp.IsSeen(toScreen, view.ScreenSize)) stamp.Draw(list, sheet.Page, toScreen, Plain(quad.Tint).Premultiplied, default, quad.Glows ? Blend.Add : Blend.Normal);
    }

    /// All figures' shapes at once, so that overlapping shadows are as dark as single ones.
    static void DrawShadows(DrawList list, in View view, Color shadow)
    {
        var quad = list.Add(DrawList.ShadowPage);
        var tint = shadow.Premultiplied;
        quad[0] = new(default, tint, default);
        quad[1] = new(new(view.ScreenSize.X, 0), tint, new(1, 0));
        quad[2] = new(new(0, view.ScreenSize.Y), tint, new(0, 1));
        quad[3] = new(view.ScreenSize, tint, Vector2.One);
    }

    static Color Plain(Vector4 light)
    {
        var bytes = Vector4.Clamp(light, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return new((byte)bytes.X, (byte)bytes.Y, (byte)bytes.Z, (byte)bytes.W);
    }
}
