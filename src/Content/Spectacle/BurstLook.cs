using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Engine.Effects;

namespace Tolvane.Content.Spectacle;

/// On a fighter: the name and colours of his burst, and the aura that he wears while it lasts.
sealed class BurstLook : Component
{
    /// A term.
    public string title = "";
    public EnergyColors colors;
    public CharacterAction action = null!;
    public SceneNode aura = null!;

    protected override void Update() => aura.IsActive = action.isSpecialAttackMode;
}
