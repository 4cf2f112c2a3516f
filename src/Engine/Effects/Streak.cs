using System.Numerics;
using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Effects;

/// A beam, a tail or a column: layers of colour, tapered at both ends, whose ragged edges stream away from the node.
public sealed class Streak : EnergyShape
{
    const int MostPoints = 72;
    const float PointsPerUnit = 9, Outline = 0.035f;

    /// Over this length it opens to its radius at the node, and over this one it closes at the far end.
    public float opening = 0.5f, closing = 0.3f;

    /// How much of the radius the tongues along its edges take, and how fast they stream, in units a second.
    public float raggedness = 0.3f, flow = 14;

    /// The width of the two inner layers, as a share of the whole.
    public float heat = 0.7f;

    private protected override void Draw(in Ribbons ribbons)
    {
        var reach = end == null ? Length * Strength : Length;
        if (reach < 0.05f) return;
        DrawLayer(ribbons, reach, 1, Outline, 0, colors.Deep);
        DrawLayer(ribbons, reach, 1, 0, 0, colors.Main);
        DrawLayer(ribbons, reach, heat, 0, 1, colors.Bright);
        DrawLayer(ribbons, reach, heat * 0.56f, 0, 2, colors.Core);
    }

    void DrawLayer(in Ribbons ribbons, float reach, float width, float outline, int layer, Color color)
    {
        var count = Math.Clamp((int)(reach * PointsPerUnit), 14, MostPoints);
        Span<Vector2> spine = stackalloc Vector2[count];
        Span<Vector2> offsets = stackalloc Vector2[count];
        var scale = width * Strength;
        var streamed = Age * flow * (1 + 0.3f * layer);
        for (var i = 0; i < count; i++)
        {
            var share = i / (count - 1f);
            var x = share * reach;
            var radius = RadiusAt(share) * scale * Cap(x / opening) * Cap((reach - x) / closing);
            var upper = radius * Tongue(x - streamed + layer * 17) + outline;
            var lower = radius * Tongue(x - streamed + layer * 17 + 40.6f) + outline;
            spine[i] = new(x, SwingAt(share) + (upper - lower) / 2);
            offsets[i] = new(0, (upper + lower) / 2);
        }
        ribbons.Draw(spine, offsets, color);
    }

    /// A rounded end: 0 at the tip, 1 from a whole length in.
    static float Cap(float inside) => inside >= 1 ? 1 : MathF.Pow(MathF.Max(0, inside * (2 - inside)), 0.7f);

    /// A saw of uneven teeth around 1.
    float Tongue(float at)
    {
        var tooth = at * 0.95f + 0.6f * Noise.Smooth(at * 0.7f);
        var along = tooth - MathF.Floor(tooth);
        // Hollow on the long side and round on the short one, like a flame.
        var height = along < 0.25f ? along * along * 16 : MathF.Pow((1 - along) / 0.75f, 0.7f);
        return 1 + raggedness * (height * (0.6f + 1.2f * Noise.Hash((int)MathF.Floor(tooth))) - 0.45f);
    }
}
