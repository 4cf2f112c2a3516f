namespace Tolvane.Engine.Puppets;

/// One drawing of a figure's file: a part, or a variant of one ("face.hurt").
public sealed record PartDrawing(string Name, uint Views, bool HasSeam)
{
    /// False for faces and other parts that add nothing to the outline.
    public bool HasInk { get; init; } = true;

    /// The skins that have this part; empty when all do.
    public string[] Only { get; init; } = [];

    /// Parts that name no view belong to all of them.
    public bool IsIn(uint views) => Views == 0 || (Views & views) != 0;
}
