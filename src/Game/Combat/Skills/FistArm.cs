using System.Numerics;
using Tolvane.Core;
using Tolvane.Core.Scenery;
using Tolvane.Engine.Physics;
using Tolvane.Stages;

namespace Tolvane.Combat.Skills;

/// An extending arm with a fist on its hook. It hangs under its owner and mirrors with it, so aim it as if the owner faced right.
public abstract class FistArm : Grapple
{
    public CharacterAction action = null!;
    public AttackHitValues fistHitValues = null!;

    /// How long the arm holds before it contracts.
    public float onMaxDelay = 0.5f;
    public List<string> hitTags = [];

    readonly Collider[] collider2DNonAlloc = new Collider[GlobalConstants.MAX_NON_ALLOC_ARRAY_LENGTH];
    readonly List<HitBox> inFist = [];

    protected override void Update()
    {
        if (BattlePause.IsOn) PostponeCalls(Time.Delta);
        else base.Update();
    }

    public override void OnMaxLength()
    {
        // A catch on the very frame of full length would schedule it twice.
        Cancel(DelayedOnMax);
        Call(DelayedOnMax, onMaxDelay);
    }

    public void DelayedOnMax() => base.OnMaxLength();

    /// An arm that is hidden in mid-move must not wake up later, nor count as still extended.
    protected override void OnDisable()
    {
        Cancel(DelayedOnMax);
        isActive = false;
    }

    /// The tagged hit boxes in the fist, blocking ones included, without the owner's. Valid until the next call.
    protected List<HitBox> FindInFist()
    {
        var owner = action.character;
        HitBox.GetHitBoxesNonAlloc(
            collider2DNonAlloc, inFist, fistHitValues, Vector2.Zero, hookTransform!, owner.isFlipped,
            includeBlocking: true, canHitUnhittable: false);
        for (var i = inFist.Count - 1; i >= 0; i--)
            if (inFist[i] == owner.hitBox || !hitTags.Contains(inFist[i].Node.Tag)) inFist.RemoveAt(i);
        return inFist;
    }
}
