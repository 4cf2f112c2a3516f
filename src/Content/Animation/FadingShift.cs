namespace Tolvane.Content.Animation;

/// A distance that a drawing is moved by at once, keeps for a while and then gives back evenly.
struct FadingShift(float distance, float holdSeconds, float fadeSeconds)
{
    float age;

    public readonly float Value => IsOver ? 0 : distance * MathF.Min(1, 1 - (age - holdSeconds) / fadeSeconds);

    public readonly bool IsOver => age >= holdSeconds + fadeSeconds;

    /// It began in this frame.
    public readonly bool IsNew => age == 0 && distance != 0;

    public void Advance(float seconds) => age += seconds;
}
