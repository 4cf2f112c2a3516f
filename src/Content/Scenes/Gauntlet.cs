using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Content.Battle;
using Tolvane.Content.Enemies;
using Tolvane.Core;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Physics;
using Tolvane.Engine.Settings;
using Tolvane.Stages;

namespace Tolvane.Content.Scenes;

/// A stretch of the night street where enemies of all kinds come from both sides, to try out how they fight.
static class Gauntlet
{
    const float Left = 0, Right = 10.66f, Middle = (Left + Right) / 2;

    public static IEnumerable<SceneNode> Build()
    {
        yield return new("camera") { Position = Setting.FirstView, Components = { new Camera() } };
        yield return new("back") { Components = { new SettingRenderer { setting = "night-street", SortingLayer = -10 } } };
        yield return new("front") { Components = { new SettingRenderer { setting = "night-street", isInFront = true, SortingLayer = 10 } } };
        yield return new("stage") { Components = { new Stage() } };
        yield return Area();
        yield return new("settings") { Components = { Training.Settings() } };
        yield return Brawler();
        yield return VitalsPanel.Build();
        yield return BattleControls.Build();
        var enemies = new SceneNode("enemies");
        Place("siga", Right - 1, 0.3f, enemies);
        Place("combo", Left + 1, -0.3f, enemies);
        Place("tanky", Right - 2, -0.5f, enemies);
        Place("ranged", Left + 2, 0.5f, enemies);
        yield return enemies;
    }

    static SceneNode Area()
    {
        var box = new BoxCollider { Size = new(Right - Left, 1.7f), IsTrigger = true };
        return new("area") { Position = new(Middle, 0), Components = { box, new AreaBounds { bounds = box } } };
    }

    static void Place(string kind, float x, float y, SceneNode among) =>
        App.Current.State<EnemyTemplates>()[kind].Copy(among, new(x, y)).Get<EnemyController>().visionRadius = 14;

    public static SceneNode Brawler() => new("team") { Components = { new SwapManager(), new ComboManager(), new TrainingTeam { start = new(Middle, 0) } } };
}
