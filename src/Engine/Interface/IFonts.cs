using System.Numerics;
using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Interface;

/// Text: for reading. Strong: the same, heavier. Display: the game's own slanted lettering for titles, buttons and numbers.
public enum Face : byte { Text, Strong, Display }

/// A baked letter: its pixels on a texture, and where they go, in pixels from the pen on the baseline with y down.
public readonly record struct Glyph(int Page, Vector2 UpperLeft, Vector2 LowerRight, Vector2 Offset, Vector2 Size);

/// Letter measures and glyphs, supplied by the window. Measures are shares of the letter size and the same at every size,
/// so that a text breaks alike on all screens.
public interface IFonts
{
    float Advance(Face face, char letter);

    /// From the baseline up to the top of a capital.
    float CapHeight(Face face);

    /// A letter baked for exactly this size in pixels. The shift is how many quarters of a pixel the pen stands behind a whole one.
    /// False for blanks.
    bool TryGet(Face face, int pixels, char letter, int shift, bool isOutline, out Glyph glyph);

    /// Icons are signs like letters, only in colour: a square of that many pixels, its offset from the upper left corner.
    bool TryGetIcon(string name, int pixels, out Glyph glyph);

    /// A white spot beside the letters, on the page that was drawn from last if it is one of theirs: plates and words of one page
    /// go to the screen in one call.
    (int Page, Vector2 Spot) White(int lastPage);
}

/// Measures without a window: every letter is equally wide, and none is drawn.
public class PlainFonts : IFonts
{
    public virtual float Advance(Face face, char letter) => 0.6f;
    public virtual float CapHeight(Face face) => 0.7f;

    public virtual bool TryGet(Face face, int pixels, char letter, int shift, bool isOutline, out Glyph glyph)
    {
        glyph = default;
        return false;
    }

    public bool TryGetIcon(string name, int pixels, out Glyph glyph)
    {
        glyph = default;
        return false;
    }

    public (int Page, Vector2 Spot) White(int lastPage) => (DrawList.WhitePage, new(0.5f));
}
