using Tolvane.Content.Props;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Physics;
using Tolvane.Engine.Settings;
using Tolvane.Stages;

namespace Tolvane.Content.Scenes;

/// A yard with one of everything that lies, stands and bites in the street.
static class Yard
{
    const float Width = 10.66f;

    public static IEnumerable<SceneNode> Build()
    {
        yield return new("camera") { Position = Setting.FirstView, Components = { new Camera() } };
        yield return new("back") { Components = { new SettingRenderer { setting = "training-yard", SortingLayer = -10 } } };
        yield return new("front") { Components = { new SettingRenderer { setting = "training-yard", isInFront = true, SortingLayer = 10 } } };
        yield return new("stage") { Components = { new Stage() } };
        var box = new BoxCollider { Size = new(Width, 1.7f), IsTrigger = true };
        yield return new("area") { Position = new(Width / 2, 0), Components = { box, new AreaBounds { bounds = box } } };
        yield return BattleThings.Build();
        yield return Gauntlet.Brawler();
        var things = new SceneNode("things");
        Place("coinCrate", 6.6f, 0.3f, things);
        Place("barrel", 8, -0.2f, things);
        yield return things;
    }

    static void Place(string prop, float x, float y, SceneNode among) => App.Current.State<PropTemplates>()[prop].Copy(among, new(x, y));
}
