using System.Numerics;

namespace Tolvane.Engine.Interface;

/// <summary>Changes how an element and its children are drawn. Their `UiRect` does not change, so layouts and touches are not disturbed.</summary>
public interface IDrawEffect
{
    /// <summary>The transform with which the element is drawn, in its own space.</summary>
    Matrix3x2 Transform => Matrix3x2.Identity;
    float Alpha => 1;

    /// <summary>How much the element is brightened, from 0 to 1.</summary>
    float Glow => 0;
}
