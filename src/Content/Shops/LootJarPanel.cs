using Tolvane.Content.Interface;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Shops;

/// The jar that is broken by tapping.
static class LootJarPanel
{
    static readonly NodeClip Rest = new() { Frames = 1, Tracks = [Track.Rotation((0, 0))] };
    static readonly NodeClip Wobble = new() { Frames = 6, Tracks = [Track.Rotation((0, 0), (1, 12), (3, -8), (6, 0))] };

    static readonly NodeClip Burst = new()
    {
        Frames = 8,
        Tracks = [Track.Scale((0, 1), (4, 1.3f, Ease.Out), (7, 0, Ease.In))],
        Events = [new(7, nameof(BreakableLootJarDisplay.OnBreak))],
    };

    /// Two hit states, so that every tap restarts the wobble.
    static readonly AnimationGraph JarMotion = new("loot jar", [],
        new("rest") { Clip = Rest, Changes = [new("broken", When.Triggered("break")), new("hit", When.Triggered("hit"))] },
        new("hit") { Clip = Wobble, Changes = [new("broken", When.Triggered("break")), new("hit again", When.Triggered("hit"))] },
        new("hit again") { Clip = Wobble, Changes = [new("broken", When.Triggered("break")), new("hit", When.Triggered("hit"))] },
        new("broken") { Clip = Burst });

    public static SceneNode Build()
    {
        var menu = new LootJarUI { jarTemplate = Jar(), lootTemplate = Loot() };
        return Ui.Page("loot jar", CanvasLayer.PopUps, Ui.Dialog("GACHA", 660, 520, menu.Close,
            Ui.Rays("#8a4a3c", 330, 270, 440),
            Ui.Tiles(108, 108).At(30, 60, 600, 430).Bind("content", out menu.lootParent),
            Ui.Box("stand", 0, 0).At(330, 270).Bind(out menu.jarParent)).Hidden().Bind(out menu.panel)).With(menu);
    }

    static BreakableLootJarDisplay Jar()
    {
        var jar = new BreakableLootJarDisplay { animator = new() { Graph = JarMotion, isInRealTime = true } };
        Ui.Box("jar", 300, 300).With(jar, jar.animator).Holding(
            Ui.Slab(Tone.Flat("#00000000"), 0, 0).Clickable(jar.Hit).Holding(Ui.Sign("jar-common", 300)));
        return jar;
    }

    static LootUi Loot()
    {
        var loot = new LootUi();
        Ui.Box("loot", 108, 108).With(loot).Holding(
            Ui.Sign("", 96).At(6, 0).Bind(out loot.icon),
            Ui.Shout("", 26, Across.Right).At(0, 74, 104, 32).Bind(out loot.amountText));
        return loot;
    }
}
