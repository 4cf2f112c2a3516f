using Tolvane.Combat;
using Tolvane.Content.Fighters;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Effects;
using Tolvane.Stages.View;

namespace Tolvane.Content.Combat;

/// How hard a blow feels: authors choose one of these, never single numbers.
public enum Strength { Light, Medium, Heavy, Extreme }

/// What blows look, sound and feel like, by strength. Made once for each running game: `App.Current.State<Blows>()`.
public sealed class Blows
{
    static readonly string[] Sparks = ["hitLight", "hitMedium", "hitHeavy", "hitExtreme"];
    static readonly string[] Sounds = ["punch-light", "punch-medium", "punch-heavy", "punch-heavy"];

    /// For how long time nearly stands still, in real seconds.
    static readonly float[] Stops = [0.03f, 0.05f, 0.08f, 0.12f];

    readonly OnHitEffect[] sparks = new OnHitEffect[4];
    readonly GameFlairValuesContainer[][] flairs = new GameFlairValuesContainer[4][];

    public Blows()
    {
        for (var i = 0; i < 4; i++)
        {
            sparks[i] = Spark(Sparks[i], Sounds[i]);
            flairs[i] = Flairs((Strength)i);
        }
        ArmorHit = Spark("armorHit", "armour-hit");
        ArmorBreak = Spark("armorBreak", "armour-break");
        Block = Spark("block", "block");
        Recover = Spark("smoke", "whoosh-small");
    }

    public OnHitEffect ArmorHit { get; }
    public OnHitEffect ArmorBreak { get; }
    public OnHitEffect Block { get; }
    public OnHitEffect Recover { get; }

    public OnHitEffect SparkOf(Strength strength) => sparks[(int)strength];
    public GameFlairValuesContainer[] FlairsOf(Strength strength) => flairs[(int)strength];

    public ClipVolumeData Sound(string name) =>
        (ClipVolumeData?)App.Current.State<FighterSounds>().Table.Find(name, typeof(ClipVolumeData))
        ?? throw new KeyNotFoundException($"there is no sound '{name}'");

    public OnHitEffect Spark(string effect, string sound)
    {
        var spark = Show(effect, layer: 5);
        spark.sound = Sound(sound);
        return spark;
    }

    /// A template of a drawing that plays once.
    public static OnHitEffect Show(string effect, int layer, float size = 1)
    {
        var shown = new OnHitEffect();
        _ = new SceneNode(effect)
        {
            IsActive = false,
            Scale = new(size),
            Components = { new EffectRenderer { effect = effect, SortingLayer = layer }, shown }
        };
        return shown;
    }

    /// Each effect runs by itself: several in one group would take turns, and last several times as long.
    static GameFlairValuesContainer[] Flairs(Strength strength)
    {
        var stop = Only(new()
        {
            flairType = GameFlairValues.Type.TIME_SPEED,
            timeSpeedValues = new() { duration = Stops[(int)strength], curve = new((0, 0.05f), (0.99f, 0.05f), (1, 1)) },
        });
        return strength switch
        {
            Strength.Light => [stop],
            Strength.Medium => [stop, Shake(1, 0.4f, 0.12f)],
            Strength.Heavy => [stop, Shake(1, 1, 0.2f), Zoom(1, 0.5f, 0.15f)],
            _ => [stop, Shake(2, 1, 0.35f), Zoom(2, 1, 0.3f)],
        };
    }

    static GameFlairValuesContainer Shake(int intensity, float top, float seconds) => Only(new()
    {
        flairType = GameFlairValues.Type.SHAKE,
        shakeValues = new()
        {
            shakeDirection = Direction2D.DOWN,
            intensity = intensity,
            duration = seconds,
            curve = new((0, 0), (0.15f, top), (0.4f, -top * 0.7f), (0.65f, top * 0.4f), (1, 0))
        },
    });

    static GameFlairValuesContainer Zoom(int intensity, float top, float seconds) => Only(new()
    {
        flairType = GameFlairValues.Type.ZOOM,
        zoomValues = new() { intensity = intensity, duration = seconds, curve = new((0, 0), (0.2f, top), (1, 0)) },
    });

    /// The last foe falls slowly.
    public static GameFlairValuesContainer LastFall() => Only(new()
    {
        flairType = GameFlairValues.Type.TIME_SPEED,
        timeSpeedValues = new() { duration = 0.9f, curve = new((0, 0.25f), (0.78f, 0.25f), (1, 1)) },
    });

    static GameFlairValuesContainer Only(GameFlairValues flair) =>
        new() { blendMode = GameFlairValuesContainer.BlendMode.ADDITIVE, linkedFlairs = [[flair]] };
}

/// What feet and falls raise from the floor.
public sealed class Dust
{
    public OnHitEffect Step { get; } = Blows.Show("dustStep", layer: 1);
    public OnHitEffect Fall { get; } = Blows.Show("dustLand", layer: 1);
}
