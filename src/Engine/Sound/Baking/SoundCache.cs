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

    public ReadOnlyMemory<short>[] Effect(Patch patch) => Get(patch.Name, patch.Sources, ReadEffect, WriteEffect, () => BakeEffect(patch));

    public Song Song(Score score) => Get(score.Name, score.Sources, ReadSong, WriteSong, () => Performance.Play(score));

    /// Baking leaves much garbage, and play allocates too little to trigger a collection soon.
    public void Tidy()
    {
        if (Interlocked.Exchange(ref hasBaked, false)) GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    static ReadOnlyMemory<short>[] BakeEffect(Patch patch) => [.. Enumerable.Range(0, patch.Takes)
        .Select(take => (ReadOnlyMemory<short>)patch.Bake(take).Select(static sample => (short)(sample * short.MaxValue)).ToArray())];

    T Get<T>(string name, string sources, Func<BinaryReader, T> read, Action<BinaryWriter, T> write, Func<T> bake) where T : class
    {
        var path = Path.Combine(folder, name + ".baked");
        var key = Checksum.Of(Encoding.UTF8.GetBytes(program + sources));
        if (TryRead(path, key, read) is { } known) return known;
        var baked = bake();
        hasBaked = true;
        CacheFile.TryWrite(path, file =>
        {
            using var writer = new BinaryWriter(file);
            writer.Write(key);
            write(writer, baked);
        });
        // What was just baked lies in memory, what is read back does not.
        return TryRead(path, key, read) ?? baked;
    }

    static T? TryRead<T>(string path, long key, Func<BinaryReader, T> read) where T : class
    {
        try
        {
            if (!File.Exists(path)) return null;
            using var reader = new BinaryReader(File.OpenRead(path));
            return reader.ReadInt64() == key ? read(reader) : null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException) { return null; }
    }

    static ReadOnlyMemory<short>[] ReadEffect(BinaryReader reader)
    {
        var file = (FileStream)reader.BaseStream;
        var takes = new ReadOnlyMemory<short>[reader.ReadInt32()];
        for (var i = 0; i < takes.Length; i++)
        {
            var length = reader.ReadInt32();
            takes[i] = new MappedSound(file, length).Memory;
            file.Position += length * sizeof(short);
        }
        return takes;
    }

    static void WriteEffect(BinaryWriter writer, ReadOnlyMemory<short>[] takes)
    {
        writer.Write(takes.Length);
        foreach (var take in takes)
        {
            writer.Write(take.Length);
            writer.Write(MemoryMarshal.AsBytes(take.Span));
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
        var file = (FileStream)reader.BaseStream;
        var path = file.Name;
        var start = file.Position;
        file.Position += PackedSound.CodesFor(length);
        if (file.Position > file.Length) throw new EndOfStreamException();
        return new PackedSound(() => new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read) { Position = start }, length);
    }

    static void WriteSong(BinaryWriter writer, Song song)
    {
        writer.Write(song.Length);
        writer.Write(song.Layers.Count);
        foreach (var layer in song.Layers)
        {
            writer.Write(layer.Name);
            WritePacked(writer, layer.Left);
            WritePacked(writer, layer.Right);
        }
    }

    static void WritePacked(BinaryWriter writer, PackedSound sound)
    {
        using var codes = sound.Open();
        codes.CopyTo(writer.BaseStream);
    }
}
