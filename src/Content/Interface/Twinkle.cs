using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Interface;

/// <summary>Grows and shrinks its node all the time, even while the fight is paused.</summary>
public sealed class Twinkle : Component, IDrawEffect
{
    const float Period = 1.3f;

    /// <summary>The present point of the cycle, from 0 to 1.</summary>
    public float phase;

    Matrix3x2 IDrawEffect.Transform => Matrix3x2.CreateScale(MathF.Sin(phase * MathF.PI));

    protected override void Update() => phase = (phase + Time.RealDelta / Period) % 1;
}
