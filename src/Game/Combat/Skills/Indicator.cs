using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Combat.Skills;

/// A zone on the floor that warns: it goes through its steps one after the other, and is gone after the last timed one.
public class Indicator : Component
{
    /// Of the template at scale 1.
    public Vector2 unscaledSize = Vector2.One;
    public bool isCanvasIndicator;

    /// On a canvas, in the order of the places' names: left, right, top left, top right, bottom left, bottom right.
    public SceneNode[] anchors = [];
    public SceneNode? indicatorObj;

    int currentIndex;

    public SceneNode? referenceTransform { get; set; }
    public Character? caster { get; set; }
    public Behaviour[] behaviours { get; set; } = [];

    protected override void Start() => RunCurrentBehaviour();

    public void SetupCanvasIndicators(IndicatorData data)
    {
        if (!isCanvasIndicator || data.startPoint.type != MovePoint.Type.FIXED_SCREEN || indicatorObj == null) return;
        var place = (int)data.startPoint.canvasPosition;
        if (place < anchors.Length) indicatorObj.WorldPosition = anchors[place].WorldPosition;
        indicatorObj.IsActive = true;
    }

    public void RunCurrentBehaviour()
    {
        if (currentIndex >= behaviours.Length) Node.Destroy();
        else StartRoutine(IERunBehaviour(behaviours[currentIndex]));
    }

    public void NextBehaviour()
    {
        currentIndex++;
        RunCurrentBehaviour();
    }

    IEnumerator<Wait> IERunBehaviour(Behaviour step)
    {
        SetSize(step.startSize);
        if (step.setsRotation) SetRotation(step, step.startRotation);
        if (step.type == Behaviour.Type.MOVING)
            Node.WorldPosition = step.moveStart.GetPosition(referenceTransform, caster, Node.WorldPosition);
        if (step.delay > 0) yield return Wait.Seconds(step.delay);
        for (var elapsed = 0f; !step.timed || elapsed < step.duration; elapsed += Time.Delta)
        {
            if (step.type == Behaviour.Type.SIZED)
                SetSize(Vector2.Lerp(step.startSize, step.endSize, Math.Clamp(elapsed / step.sizingDuration, 0, 1)));
            else if (step.type == Behaviour.Type.MOVING) Move(step);
            yield return Wait.Frame;
        }
        NextBehaviour();
    }

    void Move(Behaviour step)
    {
        var way = step.moveEnd.GetPosition(referenceTransform, caster, Node.WorldPosition) - Node.WorldPosition;
        Node.WorldPosition += way.Normalized() * MathF.Min(way.Length(), step.moveSpeed * Time.Delta);
    }

    public virtual void SetSize(Vector2 size) => Node.Scale = size / unscaledSize;

    public virtual void SetRotation(Behaviour step, float degrees) => Node.Rotation = degrees;
}

/// An arrow whose tail stretches while its head keeps its shape.
public sealed class ArrowIndicator : Indicator
{
    public Sprite tailBodyRenderer = null!;
    public SceneNode headTransform = null!;
    public Vector2 unscaledHeadSize = Vector2.One;
    public float minTailRatio = 0.1f;

    /// Of the tail.
    public float length { get; private set; }

    public override void SetSize(Vector2 size)
    {
        var head = size.Y / unscaledHeadSize.Y;
        headTransform.Scale = new(head);
        length = MathF.Max(minTailRatio, size.X - head * unscaledHeadSize.X);
        tailBodyRenderer.size = new(length, size.Y);
        tailBodyRenderer.Node.Position = new(length / 2, 0);
        headTransform.Position = new(length, 0);
    }

    public override void SetRotation(Behaviour step, float degrees) =>
        SetDirection(step.isRotationFacingRelevant && caster is { isFlipped: true } ? 180 - degrees : degrees);

    public void SetDirection(Vector2 direction) => SetDirection(VectorRotationHelper.GetRotation(direction));
    public void SetDirection(float zRotation) => Node.Rotation = zRotation;
}
