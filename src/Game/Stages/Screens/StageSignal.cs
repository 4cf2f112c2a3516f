using System.Numerics;
using Tolvane.Engine;
using Tolvane.Stages.View;

namespace Tolvane.Stages.Screens;

/// Four arrows, of which one is shown.
public sealed class DirectionalSignal : Component
{
    public SceneNode? upArrow, downArrow, leftArrow, rightArrow;

    public Vector2 GetSize() => Node.Rect!.Size;

    public void SetDirection(StageSignal.Direction direction)
    {
        Show(upArrow, direction == StageSignal.Direction.UP);
        Show(downArrow, direction == StageSignal.Direction.DOWN);
        Show(leftArrow, direction == StageSignal.Direction.LEFT);
        Show(rightArrow, direction == StageSignal.Direction.RIGHT);
    }

    static void Show(SceneNode? arrow, bool isShown)
    {
        if (arrow != null) arrow.IsActive = isShown;
    }
}

/// Points at a place of the stage. When that is out of view it waits at the screen's edge.
[Order(20)]
public class StageSignal : Component
{
    public enum Direction { UP, DOWN, LEFT, RIGHT }

    sealed class State
    {
        public readonly List<StageSignal> Signals = [];
    }

    /// Its size is the signal's size.
    public DirectionalSignal directionalSignal = null!;

    /// When false it makes room for those whose place is nearer to the middle.
    public bool allowOverlap = true;

    /// How much of the remaining way it goes at each update.
    public float _lerp = 0.5f;

    Vector2 _screenSize, _bottomLeftPadding, _topRightPadding;
    Vector2 _worldPos, _targetAnchorPosition;
    Direction _desiredDirection;
    float _distanceFromCenter;
    bool _updateDone, _firstPositionSet;

    public Direction direction { get; private set; }
    public bool isOutOfView { get; private set; }

    protected override void OnEnable() => App.State<State>().Signals.Add(this);
    protected override void OnDisable() => App.State<State>().Signals.Remove(this);

    protected override void LateUpdate()
    {
        if (!_updateDone) UpdatePosition();
        _updateDone = false;
    }

    public virtual void Initialize(Vector2 screenSize, Vector2 bottomLeftPadding, Vector2 topRightPadding) =>
        (_screenSize, _bottomLeftPadding, _topRightPadding) = (screenSize, bottomLeftPadding, topRightPadding);

    public virtual void SetTargetWorldPosition(Vector2 worldPos, Direction desiredDirection)
    {
        (_worldPos, _desiredDirection) = (worldPos, desiredDirection);
        UpdatePosition();
        _updateDone = true;
        Node.IsActive = true;
    }

    public virtual void UpdatePosition()
    {
        if (StageCamera.Instance == null) return;
        // The window may have changed its shape since the last frame.
        if (GoSignal.instance is { } factory) _screenSize = factory.screenSize;
        _distanceFromCenter = StageCameraUtility.GetDistance(_worldPos);
        var viewport = StageCameraUtility.GetViewPortPoint(_worldPos, clampToViewPort: false);
        isOutOfView = IsOutOfView(viewport);
        OnViewPositionDetermined(isOutOfView);
        var half = directionalSignal.GetSize() / 2;
        var clampedViewport = Vector2.Clamp(viewport, Vector2.Zero, Vector2.One);
        var low = half + _bottomLeftPadding;
        var anchoredPos = Vector2.Max(low, Vector2.Min(clampedViewport * _screenSize,
            _screenSize - half - _bottomLeftPadding - _topRightPadding));
        DetermineDirection(viewport);
        directionalSignal.SetDirection(direction);
        SetPosition(anchoredPos, viewport, clampedViewport);
    }

    protected virtual void OnViewPositionDetermined(bool isOutOfView) { }

    protected virtual void SetPosition(Vector2 anchoredPos, Vector2 viewport, Vector2 clampedViewport)
    {
        if (!allowOverlap)
            foreach (var other in App.Current.State<State>().Signals)
                if (other != this) anchoredPos = DetermineMovedPosition(other, anchoredPos, viewport);
        _targetAnchorPosition = anchoredPos;
        var rect = Node.Rect!;
        rect.AnchoredPosition = _firstPositionSet ? Vector2.Lerp(rect.AnchoredPosition, _targetAnchorPosition, Math.Clamp(_lerp, 0, 1))
            : _targetAnchorPosition;
        _firstPositionSet = true;
    }

    static bool IsOutOfView(Vector2 point) => point.X is < 0 or > 1 || point.Y is < 0 or > 1;

    void DetermineDirection(Vector2 viewport) => direction =
        !isOutOfView ? _desiredDirection
        : viewport.X > 1 ? Direction.RIGHT
        : viewport.X < 0 ? Direction.LEFT
        : viewport.Y > 1 ? Direction.UP
        : Direction.DOWN;

    public Vector2 Min() => Node.Rect!.AnchoredPosition - directionalSignal.GetSize() / 2;
    public Vector2 Max() => Node.Rect!.AnchoredPosition + directionalSignal.GetSize() / 2;

    public bool OverlapsX(float minX, float maxX) => IsWithin(minX, Min().X, Max().X) || IsWithin(maxX, Min().X, Max().X);
    public bool OverlapsY(float minY, float maxY) => IsWithin(minY, Min().Y, Max().Y) || IsWithin(maxY, Min().Y, Max().Y);

    static bool IsWithin(float value, float low, float high) => value >= low && value <= high;

    /// Just below one in the upper half of the screen, just above one in the lower half.
    Vector2 DetermineMovedPosition(StageSignal other, Vector2 position, Vector2 viewport)
    {
        var half = directionalSignal.GetSize() / 2;
        if (_distanceFromCenter <= other._distanceFromCenter) return position;
        if (!other.OverlapsY(position.Y - half.Y, position.Y + half.Y) || !other.OverlapsX(position.X - half.X,
            position.X + half.X)) return position;
        return position with { Y = viewport.Y > 0.5f ? other.Min().Y - half.Y : other.Max().Y + half.Y };
    }
}

/// Looks different while its place is out of view.
public sealed class ConditionalStageSignal : StageSignal
{
    public DirectionalSignal _outOfViewSignal = null!;

    DirectionalSignal? _originalSignal;

    public override void Initialize(Vector2 screenSize, Vector2 bottomLeftPadding, Vector2 topRightPadding)
    {
        _originalSignal = directionalSignal;
        _outOfViewSignal.Node.IsActive = false;
        base.Initialize(screenSize, bottomLeftPadding, topRightPadding);
    }

    protected override void OnViewPositionDetermined(bool isOutOfView)
    {
        var wanted = isOutOfView ? _outOfViewSignal : _originalSignal!;
        if (wanted == directionalSignal) return;
        directionalSignal.Node.IsActive = false;
        directionalSignal = wanted;
        wanted.Node.IsActive = true;
    }
}

/// Stands at one point of the screen for each direction.
public sealed class FixedPointSignal : StageSignal
{
    public readonly record struct FixedPointSetup(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot);

    public FixedPointSetup upDirection, downDirection, leftDirection, rightDirection;

    public FixedPointSetup GetFixedPointSetup() => direction switch
    {
        Direction.UP => upDirection,
        Direction.DOWN => downDirection,
        Direction.LEFT => leftDirection,
        _ => rightDirection,
    };

    protected override void SetPosition(Vector2 anchoredPos, Vector2 viewport, Vector2 clampedViewport)
    {
        var setup = GetFixedPointSetup();
        var rect = Node.Rect!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.AnchoredPosition) = (setup.anchorMin, setup.anchorMax, setup.pivot, default);
    }
}

/// Tells of an enemy or a danger that cannot be seen.
public sealed class OffscreenIndicator : StageSignal;
