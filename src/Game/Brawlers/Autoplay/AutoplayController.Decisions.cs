using System.Numerics;
using Tolvane.Brawlers.Autoplay.Pathfinding;
using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine.Physics;
using Tolvane.Stages;

namespace Tolvane.Brawlers.Autoplay;

/// What it does next: strike whoever is in reach, else go to where something is to be done.
public sealed partial class AutoplayController
{
    /// How long a player looks before he acts, and how long he keeps to a way that he has chosen.
    const float TimeToLook = 0.1f, TimeToChooseAgain = 0.5f;
    const float TimeToLookForMore = 0.7f, TimeToGetImpatient = 0.7f, TimeToTurnBack = 0.8f;

    /// Of a newcomer between two blows.
    const float LongestHesitation = 1;

    const float Near = 0.1f, ProbeStep = 0.05f;
    const int Probes = 36;

    /// The room that a fighter needs to stand.
    static readonly Bounds Body = new(new(-0.4f, -0.2f), new(0.4f, 0.2f));
    static readonly string[] Foes = [GlobalConstants.ENEMY_TAG], Things = [Pathfinding.Node.BREAKABLE_TAG];

    readonly List<Vector2> way = [];
    int next;
    bool isLookingAgain, hasTurnedBack;
    double readyAt, nextLook, nextChoice, lastMoveTime;
    Vector2 lastPosition;
    float hesitation;

    /// Where it is going, for those who watch it.
    public IReadOnlyList<Vector2> Way => way;
    public int NextStep => next;
    public AutoplayObjectives.Kind Objective { get; private set; }

    public bool NeedsHeal() => player.hpVital.GetRate() <= getHealHpBelow;

    /// Whether a blow would reach somebody or something that breaks.
    public bool ShouldAttack() =>
        Movement.activeContinuousMovement == null
        && Action.autoAimController is { } aim
        && aim.CheckAutoAim(Action.GetCurrentAttackHitVal(), Foes, Things, checkBothDirections: true).requestAction
            == AutoAimController.AutoAimInfo.RequestAction.CONTINUE_ATTACK;

    public void Attack()
    {
        Forget();
        hesitation = App.Dice.Share() * LongestHesitation * (1 - skill);
        Movement.Idle();
        ((NewPlayerController)player.GetController()!).TryAutoAttack();
    }

    void Begin()
    {
        Forget();
        hasTurnedBack = isLookingAgain = false;
    }

    void Forget()
    {
        way.Clear();
        nextLook = nextChoice = 0;
        Sample();
    }

    void Play()
    {
        if (!Action.CanAttack() || Movement.activeContinuousMovement != null)
        {
            Sample();
            readyAt = Time.Now + hesitation;
            return;
        }
        if (Time.Now < readyAt) return;
        if (isLookingAgain)
        {
            isLookingAgain = false;
            Forget();
        }
        if (Time.Now >= nextLook)
        {
            nextLook = Time.Now + TimeToLook;
            if (!(NeedsHeal() && objectives.Provision(mustHeal: true) != null) && ShouldAttack())
            {
                Attack();
                return;
            }
        }
        if (Time.Now >= nextChoice) Choose();
        if (next < way.Count) Walk();
    }

    void Choose()
    {
        nextChoice = Time.Now + TimeToChooseAgain;
        // Who stood and waited was not held by anything.
        if (way.Count == 0) Sample();
        if (AreaBounds.GetActiveAreaBounds() is not { } area || area.Find<PathGrid>() is not { isReady: true } grid) return;
        Objective = objectives.Choose(NeedsHeal(), out var goal);
        if (Objective == AutoplayObjectives.Kind.NONE)
        {
            nextChoice = Time.Now + TimeToLookForMore;
            Finish();
        }
        else FindWayNear(grid, area.ClampBoundsToBounds(goal, Body));
    }

    /// To the nearest place around it when it stands where nobody gets.
    void FindWayNear(PathGrid grid, Vector2 goal)
    {
        if (FindWay(grid, goal)) return;
        for (var probe = 1; probe <= Probes; probe++)
            if (FindWay(grid, goal + VectorRotationHelper.GetDirection(probe * 100) * probe * ProbeStep)) return;
        Finish();
    }

    bool FindWay(PathGrid grid, Vector2 goal)
    {
        if (grid.WorldToGrid(Node.WorldPosition) is not { } start || grid.WorldToGrid(goal) is not { } end) return false;
        var crumb = PathFinder.FindPath(grid, start, end);
        if (crumb == null && start != end) return false;
        way.Clear();
        next = 0;
        for (; crumb != null; crumb = crumb.next) way.Add(grid.GridToWorld(crumb.position));
        // The last step leads off the grid, to where the thing itself is.
        if (way.Count == 0 || grid.IsFree(way[^1], goal)) way.Add(goal);
        CutCorner(grid);
        return true;
    }

    /// Straight on to the farthest place in sight, as one who sees where he goes.
    void CutCorner(PathGrid grid)
    {
        for (var ahead = way.Count - 1; ahead > next; ahead--)
        {
            if (!grid.IsFree(Node.WorldPosition, way[ahead])) continue;
            next = ahead;
            return;
        }
    }

    void Walk()
    {
        var place = Node.WorldPosition;
        if (Vector2.Distance(place, way[next]) <= Near)
        {
            if (++next == way.Count)
            {
                Finish();
                hasTurnedBack = false;
                return;
            }
            if (AreaBounds.GetActiveAreaBounds()?.Find<PathGrid>() is { } grid) CutCorner(grid);
        }
        Movement.SetTargetMovementDestination(way[next], MovementState.RUNNING, startOnIdle: false, autoIdle: false);
        if (MathF.Abs(way[next].X - place.X) > Near) player.FaceDestination(way[next]);
        if (Vector2.Distance(place, lastPosition) >= Near) Sample();
        else if (Time.Now - lastMoveTime > TimeToGetImpatient) GetLoose();
    }

    void Finish()
    {
        if (way.Count > 0 || Movement.movementState != MovementState.IDLE) Movement.Idle();
        way.Clear();
    }

    /// Something holds it: first it steps back, and if that does not help it stops and begins anew.
    void GetLoose()
    {
        Sample();
        Movement.EndTargetMovementDestination();
        if (hasTurnedBack || AreaBounds.GetActiveAreaBounds() is not { } area || area.Find<PathGrid>() is not { } grid)
        {
            PauseAutoplay();
            return;
        }
        hasTurnedBack = true;
        FindWayNear(grid, area.ClampBoundsToBounds(2 * lastPosition - way[next], Body));
        nextChoice = Time.Now + TimeToTurnBack;
    }

    void Sample() => (lastPosition, lastMoveTime) = (Node.WorldPosition, Time.Now);
}
