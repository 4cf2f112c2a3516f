using Tolvane.Content.Animation;
using Tolvane.Engine;
using Tolvane.Engine.Animation;

namespace Tolvane.Content.Spectacle;

/// Shows a look while a body is in one state of its animation, so that an interrupted move leaves nothing on.
sealed class ShownDuring : Component
{
    public Animator animator = null!;
    public string state = "";
    public SceneNode look = null!;

    /// For what announces a blow.
    public bool endsAtBlow;

    public static void Add(SceneNode owner, Animator animator, string state, SceneNode look)
    {
        look.IsActive = false;
        owner.Children.Add(look);
        owner.Components.Add(new ShownDuring { animator = animator, state = state, look = look });
    }

    protected override void LateUpdate() => look.IsActive = animator.Node.IsActive && animator.IsIn(state) && !(endsAtBlow && HasStruck);

    bool HasStruck => BodyLeap.HitFrame(animator.Clip!) is { } hit && animator.Frame >= hit;
}
