using Tolvane.Engine.Physics;

namespace Tolvane.Enemies;

/// What follows from what it has in mind: looking for a place, going there, walking about, fighting.
public partial class EnemyController
{
    const float TargetHasMoved = 1, AtSlot = 0.05f, ArmsLength = 1.3f, TooNear = 1.1f;

    public virtual void Decide()
    {
        switch (enemy.state)
        {
            case ControllerState.IDLE: DecideIdleState(); break;
            case ControllerState.MOVING: DecideMovingState(); break;
            case ControllerState.ROAMING: DecideRoamingState(); break;
            case ControllerState.ENGAGED: DecideEngagedState(); break;
        }
    }

    public virtual void DecideIdleState()
    {
        var ownSide = SideOf(Node.WorldPosition);
        if (CanOccupyOccupyAttackSlot(ownSide)) SetTargetAttackSlot(ownSide);
        else if (CanOccupyOccupyAttackSlot(-ownSide)) SetTargetAttackSlot(-ownSide);
        else enemy.state = ControllerState.ROAMING;
    }

    public virtual void DecideMovingState()
    {
        if ((targetCharacter!.Node.WorldPosition - targetPosition).Length() >= TargetHasMoved)
        {
            Stop();
            return;
        }
        if (CanChangeToEngagedMode())
        {
            StartEngage();
            return;
        }
        if (!CanOccupyOccupyAttackSlot(SideOf(targetSlotPosition)))
        {
            Stop();
            return;
        }
        if (!hasTargetMovement)
        {
            targetPoint = FindNextPoint();
            MoveToTargetPoint();
        }
        else if (IsWayOccupied()) Stop();
        SetDecisionTimer(-1);
    }

    public virtual void DecideRoamingState()
    {
        if (CanChangeToEngagedMode())
        {
            StartEngage();
            return;
        }
        if (CanOccupyOccupyAttackSlot(1) || CanOccupyOccupyAttackSlot(-1))
        {
            Stop();
            return;
        }
        if (!hasTargetMovement)
        {
            SetNextRoamingPoint();
            if (IsPointOccupied()) Stop();
            else MoveToTargetPoint();
        }
        SetDecisionTimer(-1);
    }

    public virtual void DecideEngagedState()
    {
        var target = targetCharacter!;
        var isSpecial = enemyAction.CanUseSpecialAttack() && enemyAction.IsInSpecialAttackRange(target);
        if (!isSpecial && !(enemyAction.CanAttack() && enemyAction.IsInAttackRange(target))) enemy.state = ControllerState.IDLE;
        // Nobody strikes at who lies there or cannot be touched, nor out of turn, but stays ready.
        else if (target.CanBeHit(false, false) && IsItsTurn())
        {
            if (isSpecial) enemyAction.StartSpecial();
            else enemyAction.Attack();
        }
        else MakeRoom();
        SetDecisionTimer(-1);
    }

    public virtual bool CanChangeToEngagedMode()
    {
        var target = targetCharacter!;
        return enemyAction.CanUseSpecialAttack() && enemyAction.IsInSpecialAttackRange(target)
            || enemyAction.CanAttack() && enemyAction.IsInAttackRange(target);
    }

    protected void StartEngage()
    {
        Stop();
        // Its last step may have led it away from the target.
        if (enemyAction.CanAttack() && !enemyAction.isCharging) enemy.FaceDestination(targetCharacter!.Node.WorldPosition);
        decisionTimer = engagingPause;
        enemy.state = ControllerState.ENGAGED;
        MakeRoom();
    }

    /// Others push from behind, and every blow brings it a little nearer, until the two are drawn into each other.
    void MakeRoom()
    {
        var (place, target) = (Node.WorldPosition, targetCharacter!.Node.WorldPosition);
        if (MathF.Abs(place.X - target.X) >= TooNear || enemyMovement is not EnemyMovement legs) return;
        legs.StepBackTo(new(target.X + SideOf(place) * ArmsLength, place.Y));
    }

    public virtual void MoveToTargetPoint()
    {
        enemyMovement.SetTargetMovementDestination(targetPoint, Combat.MovementState.RUNNING, startOnIdle: true, autoIdle: true);
        if ((Node.WorldPosition - targetSlotPosition).Length() <= AtSlot) StartEngage();
    }

    /// Bumped into something: strikes if it may, and else steps aside and along the obstacle.
    public virtual void OnObstacleCollided(Contact contact)
    {
        if (!hasControl) return;
        if (HasTarget() && CanChangeToEngagedMode())
        {
            // Shoulder to shoulder with others it would otherwise begin its pause anew for ever.
            if (enemy.state != ControllerState.ENGAGED) StartEngage();
            return;
        }
        if (!enemyMovement.CanRepath()) return;
        var clear = enemyMovement.characterHalfWidth + 0.1f;
        var aside = App.Dice.Between(yEngagingDistance, 1.5f * yEngagingDistance) * (App.Dice.Chance(0.5f) ? 1 : -1);
        var normal = contact.Normal;
        targetPoint = contact.Point + normal * clear + new System.Numerics.Vector2(normal.Y, -normal.X) * aside;
        MoveToTargetPoint();
        enemy.state = ControllerState.ROAMING;
    }
}
