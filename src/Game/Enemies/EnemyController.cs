using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Modes;
using Tolvane.Stages;
using Tolvane.Stages.Screens;

namespace Tolvane.Enemies;

/// Decides what one enemy does next. Nobody leads them: each looks at what those around it have in mind, and so they come from
/// both sides, wait for their turn and make room.
public partial class EnemyController : Component
{
    const float TimeToLookAround = 1;

    public Enemy enemy = null!;
    public EnemyAction enemyAction = null!;
    public CharacterMovement enemyMovement = null!;

    /// Its body, which has to stay inside the play area.
    public BoxCollider? characterBounds;

    /// How near the player has to come before it takes notice.
    public float visionRadius = 4;

    /// Around a slot: how far off an enemy still walks about before it takes the last step.
    public float xEngagingDistance = 1, yEngagingDistance = 1;
    public float minDecisionTime = 0.1f, maxDecisionTime = 1;

    /// Between taking its place and the first blow.
    public float engagingPause = 0.5f;
    public Character? targetCharacter;

    /// The box of a place to fight from, as it lies beside the target, and the room that an enemy needs for a step.
    public AttackHitValues attackSlotHitValues = null!, stepHitValues = null!;

    public event Action? OnPause, OnResume;

    public Vector2 targetPoint { get; protected set; }
    public Vector2 targetSlotPosition { get; protected set; }
    public Vector2 targetPosition { get; protected set; }
    public float decisionTimer { get; protected set; }
    public bool isPaused { get; private set; }
    public bool hasTargetMovement => enemyMovement.targetMovementDestination != null;

    /// The dead never get it back, and nobody does once the stage is won.
    public bool hasControl
    {
        get;
        set => field = value && !enemyAction.isDead && !IsStageOver();
    }

    bool isInitialised;

    static bool IsStageOver() => Stage.instance is { isComplete: true };

    protected override void Awake() => Subscribe<PauseEvent>(OnPauseEvent);

    protected override void OnEnable() => StartRoutine(LookAround());

    protected override void Start()
    {
        hasControl = false;
        enemyMovement.OnObstacleCollided += OnObstacleCollided;
    }

    protected override void OnDisable()
    {
        isInitialised = false;
        hasControl = true;
    }

    IEnumerator<Wait> LookAround()
    {
        yield return Wait.Until(static () => Stage.instance != null || RavevBuffetStage.instance != null);
        yield return Wait.Seconds(TimeToLookAround);
        isInitialised = true;
        hasControl = !StageModel.Current.PauseEnemies;
    }

    void OnPauseEvent(PauseEvent pause)
    {
        if (!isInitialised) return;
        hasControl = !pause.PauseEnemies;
        if (pause.PauseEnemies) enemyMovement.Idle();
    }

    /// Stands still until told otherwise, and then goes on to where it was going.
    public void Pause()
    {
        enemyMovement.Pause();
        Stop();
        hasControl = false;
        isPaused = true;
        OnPause?.Invoke();
    }

    public void Resume()
    {
        enemyMovement.Resume();
        hasControl = true;
        isPaused = false;
        OnResume?.Invoke();
    }

    public void Stop()
    {
        enemyMovement.EndTargetMovementDestination();
        enemyMovement.animationController.SetToIdle();
        enemy.state = ControllerState.IDLE;
    }

    protected override void Update()
    {
        if (PauseButton.isPaused || !hasControl) return;
        if (IsStageOver())
        {
            hasControl = false;
            return;
        }
        if (decisionTimer > 0) decisionTimer -= Time.Delta;
        if (!HasTarget()) LookForTarget();
        else if (CanDecide()) Decide();
        if (enemy.state is ControllerState.MOVING or ControllerState.ROAMING && IsGivingWayToFasterEnemy()) Stop();
    }

    /// A brawler that has left the field is a target no more.
    bool HasTarget() => targetCharacter.Alive() && targetCharacter.Node.IsActiveInTree;

    void LookForTarget()
    {
        // Who fought the one that left goes on with the one that came.
        var isInFight = targetCharacter != null;
        if (PlayerCharacterContainer.currentPlayer is not { } player) return;
        if (isInFight || Vector2.Distance(player.Node.WorldPosition, Node.WorldPosition) <= visionRadius) targetCharacter = player;
    }

    public virtual bool CanDecide() => decisionTimer <= 0;

    /// A time of 0 or less asks for the usual one, which never shortens what is left.
    public void SetDecisionTimer(float newTime)
    {
        if (newTime > 0) decisionTimer = newTime;
        else if (decisionTimer <= 0)
        {
            decisionTimer = App.Dice.Between(minDecisionTime, maxDecisionTime);
            if (enemy.state == ControllerState.ROAMING) decisionTimer *= 2;
        }
    }
}
