using System.Numerics;
using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Backdrops;

public enum MotionKind { Sway, Spin, Bob, Pace, Pass, Drift, Flicker, Blink, Pulse, Rise, Fall }

/// How a part moves by itself, as a pure function of time: nothing to store, nothing to reset, the same picture at every rate.
/// Amount is in degrees, a share of the light or a share of a cycle, whichever the kind asks for; Way is in world units.
public readonly record struct Motion(MotionKind Kind, float Seconds, float Amount = 0, Vector2 Way = default)
{
    /// Area around the camera that falling things fill, a little more than the widest view.
    static readonly Vector2 FallArea = new(15, 9);

    /// How far it takes a part to the side. What falls is wherever the camera is.
    internal float Reach => Kind == MotionKind.Fall ? float.PositiveInfinity : MathF.Abs(Way.X);

    /// Changes the pose of one copy of a part. The phase keeps copies and neighbours out of step.
    internal void Apply(ref PartPose pose, float time, float phase, int copy, int copies, Vector2 camera)
    {
        var cycle = Seconds > 0 ? time / Seconds + phase : phase;
        var turn = cycle - MathF.Floor(cycle);
        var wave = MathF.Sin(cycle * MathF.Tau);
        switch (Kind)
        {
            case MotionKind.Sway:
                pose.Turn += Amount * wave;
                break;
            case MotionKind.Spin:
                pose.Turn -= turn * 360;
                break;
            case MotionKind.Bob:
                pose.Position += Way * wave;
                break;
            case MotionKind.Pace:
                // Walks over in half a cycle, stands a moment, turns round and comes back.
                var there = Math.Clamp(turn * 2.5f, 0, 1) - Math.Clamp(turn * 2.5f - 1.25f, 0, 1);
                pose.Position += Way * there;
                if (turn > 0.45f) pose.Scale.X = -pose.Scale.X;
                break;
            case MotionKind.Pass:
                // Amount is the share of the cycle it is under way; for the rest it is out of sight.
                var way = turn / Amount;
                pose.Position += Way * way;
                pose.Light.W *= Math.Clamp(MathF.Min(way, 1 - way) * 16, 0, 1);
                break;
            case MotionKind.Drift:
                // No phase: all copies move as one, so a row that drifts by its own step scrolls without a seam.
                pose.Position += Way * (time / Seconds % 1);
                break;
            case MotionKind.Flicker:
                pose.Light.W *= 1 - Amount * Sputter(time * 11 + phase * 97);
                break;
            case MotionKind.Blink:
                if (turn > Amount) pose.Light.W = 0;
                break;
            case MotionKind.Pulse:
                pose.Light.W *= 1 - Amount * (0.5f - 0.5f * wave);
                break;
            case MotionKind.Rise:
                // Copies follow each other like puffs of steam: small and dense below, wide and thin above.
                var age = time / Seconds + (float)copy / copies + phase;
                age -= MathF.Floor(age);
                pose.Position += Way * age + new Vector2(MathF.Sin(age * 5 + copy * 2.1f) * 0.12f * age, 0);
                pose.Scale *= 0.45f + 0.9f * age;
                pose.Turn += (copy % 2 * 2 - 1) * 50 * age;
                pose.Light.W *= MathF.Min(1, age * 6) * (1 - age);
                break;
            case MotionKind.Fall:
                // Fills the view wherever the camera is, but keeps its place in the world while the camera moves.
                var speed = 0.8f + 0.4f * Noise.Hash(copy * 3 + 1);
                var at = new Vector2(Noise.Hash(copy * 3), Noise.Hash(copy * 3 + 2)) * FallArea + Way / Seconds * speed * time;
                at.X += Amount * 0.01f * MathF.Sin(time * 1.7f + copy);
                pose.Position = camera + Wrap(at - camera, FallArea) - FallArea / 2;
                if (Amount > 0) pose.Turn += Amount * MathF.Sin(time * 2.3f * speed + copy * 1.3f);
                break;
        }
    }

    static Vector2 Wrap(Vector2 value, Vector2 area) =>
        value - new Vector2(MathF.Floor(value.X / area.X), MathF.Floor(value.Y / area.Y)) * area;

    /// Unsteady between 0 and 1, mostly near 0 with short peaks, as a bad lamp is.
    static float Sputter(float at) => MathF.Pow(Noise.Smooth(at), 2);
}

/// Where and how bright one copy of a part is at this moment.
internal struct PartPose
{
    public Vector2 Position, Scale;
    public float Turn;
    public Vector4 Light;
}
