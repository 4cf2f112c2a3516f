using System.Runtime.InteropServices;
using System.Text;
using Tolvane.Engine.Sound.Music;
using Tolvane.Engine.Storage;

namespace Tolvane.Engine.Sound.Baking;

/// Baked sounds on disk, one file each. A file is only good for the very text and program it was baked from.
sealed class SoundCache(string folder)
{
    static readonly string program = typeof(SoundCache).Module.ModuleVersionId.ToString();

    bool hasBaked;

    public short[][] Effect(Patch patch) => Get(patch.Name, patch.Sources, ReadEffect, WriteEffect, () => BakeEffect(patch));

    public Song Song(Score score) => Get(score.Name, score.Sources, ReadSong, WriteSong, () => Performance.Play(score));

    /// Baking leaves much garbage, and play allocates too little to trigger a collection soon.
    public void Tidy()
    {
        if (Interlocked.Exchange(ref hasBaked, false)) GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    static short[][] BakeEffect(Patch patch) =>
        [.. Enumerable.Range(0, patch.Takes).Select(take => patch.Bake(take).Select(sample => (short)(sample * short.MaxValue)).ToArray())];

    T Get<T>(string name, string sources, Func<BinaryReader, T> read, Action<BinaryWriter, T> write, Func<T> bake)
    {
        var path = Path.Combine(folder, name + ".baked");
        var key = Checksum.Of(Encoding.UTF8.GetBytes(program + sources));
        try
        {
            if (File.Exists(path))
            {
                using var reader = new BinaryReader(File.OpenRead(path));
                if (reader.ReadInt64() == key) return read(reader);
            }
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { }
        var baked = bake();
        hasBaked = true;
        try
        {
            Directory.CreateDirectory(folder);
            // Renamed when complete, since the game may be killed at any moment.
            var unfinished = $"{path}.{Environment.ProcessId}";
            using (var writer = new BinaryWriter(File.Create(unfinished)))
            {
                writer.Write(key);
                write(writer, baked);
            }
            File.Move(unfinished, path, overwrite: true);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { }
        return baked;
    }

    static short[][] ReadEffect(BinaryReader reader)
    {
        var takes = new short[reader.ReadInt32()][];
        for (var i = 0; i < takes.Length; i++)
        {
            takes[i] = new short[reader.ReadInt32()];
            reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(takes[i].AsSpan()));
        }
        return takes;
    }

    static void WriteEffect(BinaryWriter writer, short[][] takes)
    {
        writer.Write(takes.Length);
        foreach (var take in takes)
        {
            writer.Write(take.Length);
            writer.Write(MemoryMarshal.AsBytes(take.AsSpan()));
        }
    }

    static Song ReadSong(BinaryReader reader)
    {
        var length = reader.ReadInt32();
        var layers = new SongLayer[reader.ReadInt32()];
        for (var i = 0; i < layers.Length; i++)
            layers[i] = new SongLayer(reader.ReadString(), ReadPacked(reader, length), ReadPacked(reader, length));
        return new Song(length, layers);
    }

    static PackedSound ReadPacked(BinaryReader reader, int length)
    {
        var codes = new byte[PackedSound.CodesFor(length)];
        reader.BaseStream.ReadExactly(codes);
        return new PackedSound(codes, length);
    }

    static void WriteSong(BinaryWriter writer, Song song)
    {
        writer.Write(song.Length);
        writer.Write(song.Layers.Count);
        foreach (var layer in song.Layers)
        {
            writer.Write(layer.Name);
            writer.Write(layer.Left.Codes);
            writer.Write(layer.Right.Codes);
        }
    }
}
