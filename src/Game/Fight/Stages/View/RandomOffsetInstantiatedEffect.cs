using System.Numerics;
using Tolvane.Engine;

namespace Tolvane.Fight.Stages.View;

public sealed class RandomOffsetInstantiatedEffect : InstantiatedEffect
{
    public float radius = 1;

    public override Vector2 GetOffset()
    {
        var (sin, cos) = MathF.SinCos(App.Current.Dice.Between(0, 2 * MathF.PI));
        return new Vector2(cos, sin) * (radius * MathF.Sqrt(App.Current.Dice.Share()));
    }
}
