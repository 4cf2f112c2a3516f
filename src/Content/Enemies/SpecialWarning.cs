using Tolvane.Combat;
using Tolvane.Engine;

namespace Tolvane.Content.Enemies;

/// Shows a warning for as long as a fighter's special lasts.
sealed class SpecialWarning : Component
{
    public CharacterAction action = null!;
    public SceneNode warning = null!;

    protected override void LateUpdate() => warning.IsActive = action is { isSpecialAttackMode: true, isDead: false };
}
