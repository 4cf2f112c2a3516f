using System.Numerics;
using Tolvane.Core;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Stages.Screens;
using Tolvane.Stages.View;

namespace Tolvane.Stages;

/// Keeps an enemy inside the play area only while it flies or lies, since it may walk in from outside. While it cannot be seen
/// a marker tells where it is.
public sealed class EnemyBoundsController : CharacterBoundsController
{
    public Vector2 indicatorOffset = new(0, 0.5f);

    /// The body's height: this far below the view it counts as off screen.
    public float yHeight = 1;

    Enemy enemy = null!;
    OffscreenIndicator? _indicator;

    public bool isOffscreen { get; private set; }

    protected override void Awake() => enemy = Get<Enemy>();

    protected override void Start()
    {
        if (GraphicsQuality.ShowsDetails) _indicator = GoSignal.AddOffScreenIndicator();
    }

    public override void ClampToArea()
    {
        if (!enemy.action.isDead && (enemy.movement.isAirborne || enemy.action.isDown)) base.ClampToArea();
    }

    protected override void LateUpdate()
    {
        if (!_indicator.Alive()) return;
        isOffscreen = !enemy.action.isDead && IsOffscreen();
        if (isOffscreen) _indicator.SetTargetWorldPosition(Node.WorldPosition + indicatorOffset, StageSignal.Direction.DOWN);
        else _indicator.Node.IsActive = false;
    }

    public bool IsOffscreen()
    {
        if (StageCamera.Instance == null) return false;
        var view = StageCameraUtility.GetBounds();
        var body = _collider?.Bounds ?? default;
        return view.Min.X >= body.Max.X || view.Max.X <= body.Min.X || view.Min.Y >= body.Max.Y + yHeight || view.Max.Y <= body.Min.Y;
    }

    protected override void OnDisable()
    {
        if (_indicator.Alive()) _indicator.Node.IsActive = false;
    }

    protected override void OnDestroy()
    {
        if (_indicator.Alive()) _indicator.Node.Destroy();
    }
}
