using System.Numerics;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Effects;

namespace Tolvane.Combat;

/// The spark of a blow. Its template's node carries the drawing, which takes itself away after the last frame.
public sealed class OnHitEffect : Component
{
    /// Armour shows sparks of its own in place of it.
    public bool isOverridable = true;
    public ClipVolumeData? sound;

    public OnHitEffect? Instantiate(Vector2 position, bool isFlipped)
    {
        var copy = Node.Copy(at: position);
        copy.IsActive = true;
        if (copy.Find<EffectRenderer>() is { Effect.TakesAnyTurn: true }) copy.Rotation = App.Current.Dice.Between(0, 360);
        else if (isFlipped) copy.Scale *= new Vector2(-1, 1);
        StaticAudioSource.Play(sound, oneShot: true);
        return copy.Find<OnHitEffect>();
    }
}
