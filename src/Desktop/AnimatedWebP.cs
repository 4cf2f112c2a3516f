using SkiaSharp;

namespace Tolvane.Desktop;

/// <summary>An animated WebP that loops. SkiaSharp encodes only single pictures, so this writes the container around them.</summary>
public sealed class AnimatedWebP(SKSizeI size, double interval)
{
    const int Quality = 40;

    /// <summary>The length in bytes of the start of a WebP file: "RIFF", the length of the file, and "WEBP".</summary>
    const int FileHeaderLength = 12;
    const int FrameHeaderLength = 16, IsAnimated = 2;

    readonly MemoryStream frames = new();

    public void Add(SKBitmap picture)
    {
        using var pixels = picture.PeekPixels();
        using var file = pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, Quality))!;
        var frame = file.Span[FileHeaderLength..];
        using var writer = new BinaryWriter(frames, System.Text.Encoding.ASCII, leaveOpen: true);
        writer.Write("ANMF"u8);
        writer.Write(FrameHeaderLength + frame.Length);
        Write24(writer, 0);
        Write24(writer, 0);
        WriteSize(writer);
        Write24(writer, (int)Math.Round(interval * 1000));
        writer.Write((byte)0);
        writer.Write(frame);
    }

    public void Save(Stream stream)
    {
        const int ChunkHead = 8, CanvasLength = 10, LoopLength = 6;
        using var writer = new BinaryWriter(stream, System.Text.Encoding.ASCII, leaveOpen: true);
        writer.Write("RIFF"u8);
        writer.Write(4 + ChunkHead + CanvasLength + ChunkHead + LoopLength + (int)frames.Length);
        writer.Write("WEBP"u8);
        writer.Write("VP8X"u8);
        writer.Write(CanvasLength);
        writer.Write(IsAnimated);
        WriteSize(writer);
        writer.Write("ANIM"u8);
        writer.Write(LoopLength);
        // Write the background colour, and how many times the animation plays: 0 means for ever.
        writer.Write(0);
        writer.Write((ushort)0);
        frames.WriteTo(stream);
    }

    void WriteSize(BinaryWriter writer)
    {
        Write24(writer, size.Width - 1);
        Write24(writer, size.Height - 1);
    }

    static void Write24(BinaryWriter writer, int value)
    {
        writer.Write((ushort)value);
        writer.Write((byte)(value >> 16));
    }
}
