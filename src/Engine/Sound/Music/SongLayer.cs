namespace Tolvane.Engine.Sound.Music;

public sealed record SongLayer(string Name, PackedSound Left, PackedSound Right);
