namespace Tolvane.Engine;

/// Data that is one and the same for everybody who refers to it: copies of a node share it. Its name is data too.
public abstract class Asset
{
    public string Name { get; set; } = "";

    public override string ToString() => Name.Length > 0 ? Name : GetType().Name;
}
