using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tolvane.Desktop;

/// What `--shot` writes: one picture, or several moments in rows.
sealed class FilmStrip : IDisposable
{
    const int Columns = 4, WidestCell = 480, Gap = 4;

    readonly CommandLine line;
    readonly SKRectI crop;
    readonly SKSizeI cell;
    readonly SKBitmap sheet;
    int taken;

    public FilmStrip(CommandLine line)
    {
        this.line = line;
        crop = line.Crop ?? new(0, 0, line.Width, line.Height);
        var isShrunk = line.StripLength > 1 && crop.Width > WidestCell;
        cell = isShrunk ? new(WidestCell, Math.Max(1, crop.Height * WidestCell / crop.Width)) : crop.Size;
        var columns = Math.Min(Columns, line.StripLength);
        var rows = (line.StripLength + Columns - 1) / Columns;
        sheet = new(columns * (cell.Width + Gap) - Gap, rows * (cell.Height + Gap) - Gap, SKColorType.Rgba8888, SKAlphaType.Opaque);
        sheet.Erase(SKColors.Black);
    }

    public bool IsFull => taken == line.StripLength;

    /// Every picture came out as one colour.
    public bool IsBlank { get; private set; } = true;

    /// Uses real time, so that a paused game can be captured too.
    public bool IsDue(double now) => !IsFull && now >= line.After + taken * line.StripInterval - 1e-6;

    public void Add(byte[] pixels)
    {
        IsBlank &= Shot.IsOfOneColour(pixels);
        using var picture = new SKBitmap(line.Width, line.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        Marshal.Copy(pixels, 0, picture.GetPixels(), pixels.Length);
        using var image = SKImage.FromBitmap(picture);
        using var canvas = new SKCanvas(sheet);
        var place = SKRect.Create(taken % Columns * (cell.Width + Gap), taken / Columns * (cell.Height + Gap), cell.Width, cell.Height);
        canvas.DrawImage(image, crop, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        taken++;
    }

    /// Answers why it could not be written, if so.
    public string? TrySave() => Shot.TrySave(sheet.Bytes, sheet.Width, sheet.Height, Path.GetFullPath(line.Shot!));

    public void Dispose() => sheet.Dispose();
}
