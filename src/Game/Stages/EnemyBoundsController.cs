using System.Numerics;
using Tolvane.Engine;
using Tolvane.Enemies;
using Tolvane.Menus;

namespace Tolvane.Stages;

/// Keeps an enemy inside the play area only while it flies or lies, since it may walk in from outside. While it cannot be seen
/// a marker tells where it is.
public sealed class EnemyBoundsController : CharacterBoundsController
{
    const int LeastQuality = 2;

    public Vector2 indicatorOffset = new(0, 0.5f);

    Enemy enemy = null!;
    OffscreenIndicator? _indicator;

    protected override void Awake() => enemy = Get<Enemy>();

    protected override void Start()
    {
        if (QualitySettingsScreen.qualityIndex >= LeastQuality) _indicator = GoSignal.AddOffScreenIndicator();
    }

    public override void ClampToArea()
    {
        if (!enemy.action.isDead && (enemy.movement.isAirborne || enemy.action.isDown)) base.ClampToArea();
    }

    protected override void LateUpdate()
    {
        if (!_indicator.Alive()) return;
        if (IsOffscreen()) _indicator.SetTargetWorldPosition(Node.WorldPosition + indicatorOffset, StageSignal.Direction.DOWN);
        else _indicator.Node.IsActive = false;
    }

    public bool IsOffscreen()
    {
        if (StageCamera.Instance == null || enemy.action.isDead) return false;
        var point = StageCameraUtility.GetViewPortPoint(Node.WorldPosition + indicatorOffset, clampToViewPort: false);
        return point.X is < 0 or > 1 || point.Y is < 0 or > 1;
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
