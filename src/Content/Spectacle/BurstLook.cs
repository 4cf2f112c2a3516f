using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Effects;

namespace Tolvane.Content.Spectacle;

/// On a fighter: the colours of his burst, and the aura that he wears while it lasts.
sealed class BurstLook : Component
{
    /// The blast waits for the cut-in to leave.
    const float SecondsToBlast = 0.62f;

    const float AlmostFull = 0.9f;

    public EnergyColors colors;
    public CharacterAction action = null!;
    public SceneNode aura = null!, blast = null!;

    float age;

    /// One who left in the middle of a burst must not come back with its blast.
    protected override void OnEnable() => blast.IsActive = false;

    protected override void Update()
    {
        age = action.isSpecialAttackMode ? age + Time.RealDelta : 0;
        aura.IsActive = action.isSpecialAttackMode;
        blast.IsActive = age > SecondsToBlast;
        if (action.character is not Player player) return;
        // The cut-in is over too soon to wait for its large picture, which is too large to keep.
        var picture = App.State<ArtLibrary>().Rig(player.data.figure, detail: 2);
        if (player.energyVital.GetRate() >= AlmostFull) picture.Need();
        else if (!action.isSpecialAttackMode) picture.Release();
    }
}
