using System.Numerics;

namespace Tolvane.Core.Helpers;

static class VectorExtensions
{
    /// <summary>Whether two positions are equal within float precision.</summary>
    public static bool IsNearlyEqual(this Vector2 place, Vector2 other) => Vector2.DistanceSquared(place, other) < 1e-10f;
}
