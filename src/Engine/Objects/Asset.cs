namespace Tolvane.Engine;

/// <summary>Data that nodes share: a copy of a node refers to the same asset as the original.</summary>
public abstract class Asset
{
    public string Name { get; set; } = "";

    public override string ToString() => Name.Length > 0 ? Name : GetType().Name;
}
