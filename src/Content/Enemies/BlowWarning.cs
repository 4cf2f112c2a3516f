using Tolvane.Combat;
using Tolvane.Content.Animation;
using Tolvane.Content.Fighters;
using Tolvane.Content.Props;
using Tolvane.Engine;
using Tolvane.Engine.Animation;

namespace Tolvane.Content.Enemies;

/// Marks the floor that a heavy blow will hit, for as long as the fighter winds up. In a crowd his fists are easily overlooked.
sealed class BlowWarning : Component
{
    public Animator animator = null!;

    /// The animator's state with the wind-up.
    public string state = "";

    public SceneNode mark = null!;

    public static void Add(SceneNode fighter, Animator animator, string state, AttackHitValues blow)
    {
        var mark = Weapons.Alarm(fighter, blow.attackHitSize + FighterBody.Floor);
        mark.Position = new(blow.rightFacingOffset, 0);
        fighter.Components.Add(new BlowWarning { animator = animator, state = state, mark = mark });
    }

    protected override void LateUpdate() =>
        mark.IsActive = animator.IsIn(state) && animator.Frame < (BodyLeap.HitFrame(animator.Clip!) ?? float.MaxValue);
}
