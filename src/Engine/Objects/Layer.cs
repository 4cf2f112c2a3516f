namespace Tolvane.Engine;

/// <summary>The number of a collision layer. The game names the layers. Queries take a mask of several layers.</summary>
public readonly record struct Layer(int Number)
{
    public LayerMask Mask => new(1u << Number);
    public static LayerMask operator |(Layer a, Layer b) => a.Mask | b.Mask;
}

public readonly record struct LayerMask(uint Bits)
{
    public static readonly LayerMask All = new(uint.MaxValue);

    public bool Has(Layer layer) => (Bits & 1u << layer.Number) != 0;
    public static LayerMask operator |(LayerMask a, LayerMask b) => new(a.Bits | b.Bits);
    public static implicit operator LayerMask(Layer layer) => layer.Mask;
}
