using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Effects;
using Tolvane.Fight.Combat;
using Tolvane.Fight.Stages.View;

namespace Tolvane.Content.Fight.Fighters;

/// <summary>The effects that are attached to a fighter, and the effects that its clips spawn.</summary>
static class FighterEffects
{
    const int OverFighters = 1, UnderFighters = -1;

    /// <summary>The effects that a clip can spawn by name, with an InstantiateEffect event.</summary>
    public static IEnumerable<(string Name, InstantiatedEffect Effect)> ForClips() =>
    [
        ("stamp", Spawnable("ring", new(0.6f, 0), UnderFighters, size: 0.7f)),
        ("slam", Spawnable("dustSlam", new(1, 0), OverFighters)),
        ("blast", Spawnable("explosion", new(0, 0.6f), OverFighters)),
        ("boom", Spawnable("boom", new(0.5f, 0.9f), OverFighters)),
        ("frost", Spawnable("frost", new(0.5f, 1), OverFighters)),
    ];

    /// <summary>Builds an effect on a fighter. It is inactive until its owner shows it, and deactivates itself when it has ended.</summary>
    public static SceneNode Attached(string effect, int layer = OverFighters) => new(effect)
    {
        IsActive = false,
        Components = { new EffectRenderer { effect = effect, SortingLayer = layer, destroysNode = false } },
    };

    public static ParticleEffect ArmorShards()
    {
        var shards = new ParticleEffect { particles = Attached("armorShards") };
        _ = new SceneNode("armour break") { Components = { shards }, Children = { shards.particles } };
        return shards;
    }

    /// <summary>Builds the template of the effect that appears on a brawler at each heal.</summary>
    public static SceneNode LifeSteal() =>
        new("life steal") { Components = { new EffectRenderer { effect = "lifeSteal", SortingLayer = OverFighters } } };

    static InstantiatedEffect Spawnable(string effect, Vector2 offset, int layer, float size = 1)
    {
        var spawnable = new InstantiatedEffect { offset = offset, flipsOnFacing = true };
        _ = new SceneNode(effect)
        {
            IsActive = false,
            Scale = new(size),
            Components = { new EffectRenderer { effect = effect, SortingLayer = layer }, spawnable },
        };
        return spawnable;
    }

    /// <summary>Builds the template of an after-image. A fighter that dodges leaves a trail of after-images.</summary>
    public static AfterImage AfterImage()
    {
        var image = new AfterImage { body = new() };
        _ = new SceneNode("After Image") { IsActive = false, Components = { image.body, image } };
        return image;
    }
}
