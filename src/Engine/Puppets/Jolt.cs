namespace Tolvane.Engine.Puppets;

/// A hurt clip laid over whatever a puppet plays: it cuts in at once and fades out over the second half of its seconds.
/// A strength below 1 only rocks the figure.
public readonly record struct Jolt(Clip Clip, float Seconds, float Strength = 1)
{
    public float ShareAt(float age) => Strength * Math.Clamp(2 - 2 * age / Seconds, 0, 1);
}
