namespace Tolvane.Engine.Puppets;

/// One drawing of a figure's file: a part, or a variant of one ("face.hurt").
public sealed record PartDrawing(string Name, uint Views, bool HasSeam)
{
    /// Parts that name no view belong to all of them.
    public bool IsIn(uint views) => Views == 0 || (Views & views) != 0;
}
