using System.Numerics;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Engine;
using Tolvane.Stages.View;

namespace Tolvane.Combat;

/// Lets an object strike on behalf of a fighter, when its clip says so.
public class AttackCaller : Component
{
    public AttackHitValues hitValues = null!;
    public CharacterAction characterAction = null!;
    public List<string> hitTags = [];
    public bool hitsSelf;

    public IAttack? AttackInstance { get; set; }

    protected override void Start() => AttackInstance ??= new NonPlayerAttackProvider().GetAttack(characterAction.character);

    public void CallAttack()
    {
        hitValues.SetOnCastFlairs(Node);
        var pipeline = new DefaultDamagePipeline(characterAction.character);
        pipeline.Process(AttackInstance);
        pipeline.DoAttack(hitValues, GetTargetsProvider());
    }

    public ITargetsProvider GetTargetsProvider()
    {
        var owner = characterAction.character;
        var origin = hitValues.GetWorldOrigin(Node.WorldPosition, owner.isFlipped);
        var option = new HitBox.HitOption(hitValues, Vector2.Zero, origin, hitsSelf ? null : owner, includeBlocking: false, canHitUnhittable: false);
        HitBox.GetHitBoxesNonAlloc(characterAction.collider2DNonAlloc, characterAction.hitBoxesNonAlloc, option, hitTags);
        return new TargetsProvider(characterAction.hitBoxesNonAlloc);
    }

    public void ShakeCamera() => CameraShakeController.TryShake();
}
