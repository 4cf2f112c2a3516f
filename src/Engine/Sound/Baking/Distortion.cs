namespace Tolvane.Engine.Sound.Baking;

/// <summary>Distorts a sound by clipping its peaks softly.</summary>
sealed class Distortion(SoundCurve amount) : SoundProcessor
{
    public override void Apply(Span<float> sound, float noteSeconds)
    {
        var by = 1f;
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Block == 0) by = amount.At((float)i / Rate);
            sound[i] = MathF.Tanh(sound[i] * by);
        }
    }
}
