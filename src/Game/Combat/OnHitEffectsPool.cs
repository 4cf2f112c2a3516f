using Tolvane.Engine;
using Tolvane.Engine.Effects;

namespace Tolvane.Combat;

/// One queue of inactive hit sparks for each template. The sparks end with their scene.
public sealed class OnHitEffectsPool
{
    readonly Dictionary<OnHitEffect, Queue<OnHitEffect>> hitEffectPool = [];

    /// Inactive: the caller places and activates it.
    public OnHitEffect GetOnHitEffect(OnHitEffect template)
    {
        if (!hitEffectPool.TryGetValue(template, out var unused)) hitEffectPool.Add(template, unused = []);
        while (unused.TryDequeue(out var next))
            if (next.Alive()) return next;
        return CreatePoolObject(template);
    }

    static OnHitEffect CreatePoolObject(OnHitEffect template)
    {
        template.Node.IsActive = false;
        var spark = template.Copy();
        if (spark.Find<EffectRenderer>() is { } drawing) drawing.destroysNode = false;
        spark.TemplateId = template;
        return spark;
    }

    public void ReturnToPool(OnHitEffect template, OnHitEffect spark) => hitEffectPool[template].Enqueue(spark);
}
