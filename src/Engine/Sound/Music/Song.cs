namespace Tolvane.Engine.Sound.Music;

/// A finished loop: layers of equal length that can be faded against each other while they run.
public sealed class Song(int length, SongLayer[] layers)
{
    /// In samples.
    public int Length { get; } = length;

    public IReadOnlyList<SongLayer> Layers { get; } = layers;
}
