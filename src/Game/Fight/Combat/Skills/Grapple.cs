using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Fight.Combat;

/// <summary>An arm on a chain that shoots out and comes back at the same speed.</summary>
public class Grapple : Component
{
    public Sprite? chain;
    public SceneNode? hookTransform;
    public float chainBaseLength = 0.5f;
    public float minLength, maxLength = 5;

    public float length { get; protected set; }
    public float speed { get; protected set; }
    public bool isExpanding { get; protected set; } = true;
    public bool isActive { get; protected set; }
    public Vector2 targetPoint { get; protected set; }

    public virtual void Expand(float angle, float expandSpeed)
    {
        var direction = VectorRotationHelper.GetDirection(angle);
        App.Current.Log.Info($"angle {angle} : {direction.X},{direction.Y}");
        Expand(direction, expandSpeed);
    }

    public virtual void Expand(Vector2 targetPoint, float expandSpeed)
    {
        this.targetPoint = targetPoint;
        SetArrowDirection(targetPoint);
        Begin(expandSpeed);
    }

    /// <summary>Extends the arm in the direction in which it already points.</summary>
    public virtual void Expand(float expandSpeed) => Begin(expandSpeed);

    public virtual void Contract(float contractSpeed)
    {
        isExpanding = false;
        isActive = true;
        speed = contractSpeed;
    }

    public virtual void OnMaxLength() => Contract(speed);

    public virtual void OnMinLength()
    {
        isActive = false;
        Node.IsActive = false;
    }

    public virtual void CheckHit() { }

    public void SetArrowDirection(Vector2 point) => Node.Rotation = VectorRotationHelper.GetRotation(point);

    public void SetArrowLength()
    {
        if (chain != null) chain.Node.Scale = chain.Node.Scale with { X = length / chainBaseLength };
        if (hookTransform != null) hookTransform.Position = new(length, 0);
    }

    protected override void Update()
    {
        if (!isActive) return;
        if (isExpanding ? length < maxLength : length > minLength) Move();
        CheckHit();
    }

    void Move()
    {
        length = Math.Clamp(length + (isExpanding ? speed : -speed) * Time.Delta, minLength, maxLength);
        if (isExpanding && length >= maxLength) OnMaxLength();
        else if (!isExpanding && length <= minLength) OnMinLength();
        SetArrowLength();
    }

    void Begin(float expandSpeed)
    {
        isExpanding = true;
        isActive = true;
        length = minLength;
        speed = expandSpeed;
        SetArrowLength();
        Node.IsActive = true;
    }
}
