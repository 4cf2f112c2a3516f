using System.Numerics;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Effects;

namespace Tolvane.Combat;

/// The spark of a blow. Its template's node carries the drawing; after the last one the spark waits for the next blow.
public sealed class OnHitEffect : Component
{
    /// Armour shows sparks of its own in place of it.
    public bool isOverridable = true;
    public ClipVolumeData? sound;

    OnHitEffect? template;

    public OnHitEffect? Instantiate(Vector2 position, bool isFlipped)
    {
        var spark = App.Current.State<OnHitEffectsPool>().GetOnHitEffect(this);
        var node = spark.Node;
        (node.WorldPosition, node.Rotation, node.Scale, node.IsActive) = (position, 0, Node.Scale, true);
        if (node.Find<EffectRenderer>() is { Effect.TakesAnyTurn: true }) node.Rotation = App.Current.Dice.Between(0, 360);
        else if (isFlipped) node.Scale *= new Vector2(-1, 1);
        StaticAudioSource.Play(sound, oneShot: true);
        return spark;
    }

    internal void ComeFrom(OnHitEffect origin) => template = origin;

    protected override void OnDisable()
    {
        if (template != null && !IsUnloading && !IsDestroyed) App.State<OnHitEffectsPool>().ReturnToPool(template, this);
    }
}

/// The sparks that rest, by the template they were copied from. They end with their scene.
public sealed class OnHitEffectsPool
{
    readonly Dictionary<OnHitEffect, Queue<OnHitEffect>> hitEffectPool = [];

    /// Switched off: whoever asks places it and switches it on.
    public OnHitEffect GetOnHitEffect(OnHitEffect template)
    {
        if (!hitEffectPool.TryGetValue(template, out var resting)) hitEffectPool.Add(template, resting = []);
        while (resting.TryDequeue(out var next))
            if (next.Alive()) return next;
        return CreatePoolObject(template);
    }

    static OnHitEffect CreatePoolObject(OnHitEffect template)
    {
        template.Node.IsActive = false;
        var spark = template.Copy();
        if (spark.Find<EffectRenderer>() is { } drawing) drawing.destroysNode = false;
        spark.ComeFrom(template);
        return spark;
    }

    public void ReturnToPool(OnHitEffect template, OnHitEffect spark) => hitEffectPool[template].Enqueue(spark);
}
