using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Engine;

namespace Tolvane.Combat.Skills;

/// A point of a warning: fixed, beside the one who warns, or wherever something else stands.
public sealed class MovePoint
{
    public enum Type { STATIC, DYNAMIC, FIXED_SCREEN }
    public enum CanvasAnchorLocation { LEFT, RIGHT, TOP_LEFT, TOP_RIGHT, BOT_LEFT, BOT_RIGHT }

    public Type type;
    public Vector2 position;

    /// Counted from the one who warns, and mirrored if he faces left.
    public bool relevant, isFacingRelevant;
    public CanvasAnchorLocation canvasPosition;
    public SceneNode? targetObject;
    public bool targetsPlayer;

    public Vector2 GetPosition(SceneNode? mainTransform, Character? character, Vector2 defaultPos)
    {
        if (type == Type.FIXED_SCREEN) return defaultPos;
        if (type == Type.DYNAMIC)
            return (targetsPlayer ? PlayerCharacterContainer.currentPlayer?.Node : null)?.WorldPosition
                ?? targetObject.OrNone()?.WorldPosition ?? defaultPos;
        if (!relevant) return position;
        if (!mainTransform.Alive()) return defaultPos;
        return mainTransform.WorldPosition + position * new Vector2(isFacingRelevant && character is { isFlipped: true } ? -1 : 1, 1);
    }
}

/// One step of a warning's life.
public sealed class Behaviour
{
    public enum Type { STATIC, SIZED, MOVING, ROTATING }

    public float delay;
    public Vector2 startSize = Vector2.One;
    public bool setsRotation;
    public float startRotation;

    /// Arrows turn with their caster.
    public bool isRotationFacingRelevant;

    /// An untimed step lasts until somebody takes the warning away.
    public bool timed;
    public float duration;
    public Type type;
    public Vector2 endSize;
    public float sizingDuration = 0.5f;
    public float moveSpeed;
    public MovePoint moveStart = new(), moveEnd = new();
}

public sealed class IndicatorData
{
    public Indicator indicator = null!;
    public MovePoint startPoint = new();
    public Behaviour[] behaviours = [];
}

/// Shows where a heavy blow is going to land, before it does. Sits on the attacker.
public sealed class IndicatorController : Component
{
    public Character? caster;
    public IndicatorData[] indicatorsData = [];

    readonly List<Indicator> indicators = [];

    /// For the attacker's clips.
    public Indicator? CreateIndicator(int index) =>
        index >= 0 && index < indicatorsData.Length ? CreateIndicator(indicatorsData[index]) : null;

    public Indicator CreateIndicator(IndicatorData data)
    {
        var place = data.startPoint.GetPosition(Node, caster, Node.WorldPosition);
        var marker = data.indicator.Copy(at: place);
        (marker.behaviours, marker.referenceTransform, marker.caster) = (data.behaviours, Node, caster);
        marker.SetupCanvasIndicators(data);
        // It starts only after it was first drawn.
        if (data.behaviours.Length > 0) marker.SetSize(data.behaviours[0].startSize);
        indicators.RemoveAll(static old => !old.Alive());
        indicators.Add(marker);
        marker.Node.IsActive = true;
        return marker;
    }

    public void DestroyIndicators()
    {
        foreach (var marker in indicators)
            if (marker.Alive()) marker.Node.Destroy();
        indicators.Clear();
    }

    /// A warning must not outlive the one who gave it.
    protected override void OnDisable()
    {
        if (!IsUnloading) DestroyIndicators();
    }
}
