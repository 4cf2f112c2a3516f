using System.Numerics;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Stages.Props;

namespace Tolvane.Combat;

/// Finds the hit boxes that a move's strike reaches.
public partial class HitBox
{
    /// A collider stands for the hit box on its own node, else on the one above.
    public static HitBox? Of(Collider? collider) =>
        collider.Alive() ? collider.Owner<HitBox>() : null;

    /// Crates and what can be pushed are struck without the rules that protect fighters.
    static bool IsThing(HitBox box) => box.GetType() == typeof(StageObstacle) || box.Node.Find<Breakable>() != null;

    /// Fills the caller's buffers, slot by slot; a fighter with several colliders stands in several slots.
    public static void GetHitBoxesNonAlloc(
        Collider[] colliders, HitBox?[] results, in HitOption option, IReadOnlyList<string>? filterTags = null)
    {
        var found = App.Current.Physics.OverlapBox(
            option.castOrigin, option.attackHitValues.attackHitSize + option.padding, colliders, Layers.Hittable);
        for (var i = 0; i < results.Length; i++)
        {
            results[i] = null;
            if (i >= found || Of(colliders[i]) is not { } box || IsExcluded(box, option)) continue;
            if (filterTags != null && !filterTags.Contains(box.Node.Tag)) continue;
            if (box.CanBeAddedToHitList(option)) results[i] = box;
        }
    }

    static bool IsExcluded(HitBox box, in HitOption option) => box == option.exclude?.hitBox || box == option.alsoExclude?.hitBox;

    /// Around any node, with that facing; each box once. Whoever asks is not left out.
    public static HitBox[] GetHitBoxesNonAlloc(
        Collider[] colliders, AttackHitValues hitValues, Vector2 padding, SceneNode origin, bool isFlipped,
        bool includeBlocking, bool canHitUnhittable)
    {
        var center = hitValues.GetWorldOrigin(origin.WorldPosition, isFlipped);
        var found = App.Current.Physics.OverlapBox(center, hitValues.attackHitSize + padding, colliders, Layers.Hittable);
        var boxes = new List<HitBox>();
        foreach (var collider in colliders.AsSpan(0, found))
            if (Of(collider) is { } box && !boxes.Contains(box) && (IsThing(box) || box.IsOpen(includeBlocking, canHitUnhittable)))
                boxes.Add(box);
        return [.. boxes];
    }

    /// Who is within the move's reach of its caster; each box once.
    public static HitBox[] GetHitBoxes(
        AttackHitValues hitValues, Vector2 padding, Character caster, bool includeSelf, bool includeBlocking, bool canHitUnhittable)
    {
        var center = hitValues.GetWorldOrigin(caster.Node.WorldPosition, caster.isFlipped);
        var colliders = caster.action.collider2DNonAlloc;
        var found = App.Current.Physics.OverlapBox(center, hitValues.attackHitSize + padding, colliders);
        var boxes = new List<HitBox>();
        foreach (var collider in colliders.AsSpan(0, found))
        {
            if (collider.Find<HitBox>() is not { canBeHit: true } box || boxes.Contains(box)) continue;
            if (IsThing(box) || (box.character != caster || includeSelf) && box.IsOpen(includeBlocking, canHitUnhittable)) boxes.Add(box);
        }
        return [.. boxes];
    }

    public static HitBox[] GetHitBoxesWithParentTags(string[] tags, HitBox[] hitBoxes, HitBox[]? excepted) =>
        [.. hitBoxes.Where(box => (excepted == null || !excepted.Contains(box)) && tags.Contains(box.Node.Tag))];

    /// Whether the target stands in the move's box, be it hittable at the moment or not. Leaves no garbage: this is what everybody
    /// asks who thinks about a blow.
    public static bool IsInReach(Character target, AttackHitValues hitValues, Character caster)
    {
        var center = hitValues.GetWorldOrigin(caster.Node.WorldPosition, caster.isFlipped);
        var colliders = caster.action.collider2DNonAlloc;
        var found = App.Current.Physics.OverlapBox(center, hitValues.attackHitSize, colliders, Layers.Hittable);
        foreach (var collider in colliders.AsSpan(0, found))
            if (Of(collider) is { canBeHit: true } box && box.character == target) return true;
        return false;
    }

    bool IsOpen(bool includeBlocking, bool canHitUnhittable) =>
        character == null || (canHitUnhittable || character.CanBeHit(false, false)) && (includeBlocking || !character.action.isBlocking);

    public bool CanBeAddedToHitList(in HitOption option) =>
        IsWanted(option.canHitUnhittable, option.includeBlocking, option.hitsAirborne, option.hitsGrounded);

    /// The same for those who do not want shielded ones either.
    public bool CanBeAddedToHitList(bool canHitUnhittable, bool includeBlocking, bool hitsAirborne, bool hitsGrounded) =>
        !invulnerable && IsWanted(canHitUnhittable, includeBlocking, hitsAirborne, hitsGrounded);

    public bool IsWanted(bool canHitUnhittable, bool includeBlocking, bool hitsAirborne, bool hitsGrounded)
    {
        if (!Enabled || !canBeHit && !canHitUnhittable) return false;
        if (character == null) return true;
        return IsOpen(includeBlocking, canHitUnhittable) && (character.movement.isAirborne ? hitsAirborne : hitsGrounded);
    }
}
