using System.Numerics;
using Tolvane.Engine.Drawing;

namespace Tolvane.Engine.Interface;

public enum Across : byte { Left, Middle, Right }
public enum Along : byte { Top, Middle, Bottom }

/// Words on a canvas. They are laid out anew only when something about them changed.
public sealed class Text : Graphic, ISized
{
    [Authored] string text = "";
    [Authored] string? term;
    [Authored] float size = 24;
    [Authored] Face face = Face.Strong;

    public Across across = Across.Middle;
    public Along along = Along.Middle;

    /// Breaks lines at the element's width.
    public bool wraps = true;

    /// Makes the letters smaller, down to this size, until the text fits its element; 0 keeps them as they are.
    public float smallest;

    /// From line to line, as a share of the letter size.
    public float lineSpacing = 1.25f;

    /// Added between letters, as a share of their size.
    public float spacing;

    /// False shows angle brackets as they are written: names that players chose.
    public bool hasTags = true;

    /// The ink line around the letters, for texts over pictures.
    public Color? outline;

    /// A second colour for the lower half of the letters.
    public Color? lower;

    readonly TextLayout layout = new();
    Wish served;
    float fittingSize;

    /// All that the present layout was made for.
    readonly record struct Wish(string Text, TextStyle Style, Vector2 Room, float Smallest, bool Wraps, IFonts? Fonts);

    public Text() => catchesTouches = false;

    public string Content
    {
        get => term == null ? text : Interface.Translate(term);
        set
        {
            term = null;
            text = value ?? "";
        }
    }

    /// Shows the translation of this term, in whatever language is chosen at the time.
    public string? Term { get => term; set => term = value; }

    public float Size { get => size; set => size = value; }
    public Face Face { get => face; set => face = value; }

    public int LineCount => Layout.Lines.Count;

    /// Where a line begins in the source text, with its tags counted.
    public int StartOfLine(int line) => Layout.Lines[line].Start;

    /// From the top of the first line's capitals to below the last line.
    public Vector2 PreferredSize => Layout.Size + new Vector2(0, fittingSize * 0.3f);

    /// Texts are measured before they ever were active, too.
    UserInterface Interface => (App ?? App.Current).Interface;

    TextLayout Layout
    {
        get
        {
            var style = new TextStyle(face, size, lineSpacing, spacing, hasTags);
            var wish = new Wish(Content, style, Node.Rect?.Size ?? default, smallest, wraps, Interface.Fonts);
            if (wish == served) return layout;
            served = wish;
            Arrange(style);
            return layout;
        }
    }

    void Arrange(TextStyle style)
    {
        fittingSize = style.Size;
        Set(style);
        if (smallest <= 0 || smallest >= style.Size || Fits()) return;
        var (fitting, tooLarge) = (smallest, style.Size);
        for (var tries = 0; tries < 7; tries++)
        {
            fittingSize = (fitting + tooLarge) / 2;
            Set(style with { Size = fittingSize });
            if (Fits()) fitting = fittingSize;
            else tooLarge = fittingSize;
        }
        fittingSize = fitting;
        Set(style with { Size = fitting });
    }

    void Set(in TextStyle style)
    {
        var width = served.Wraps && served.Room.X > 0 ? served.Room.X : float.MaxValue;
        layout.Set(served.Text, style, Interface.Fonts, width, Interface.FindIcon);
    }

    /// A word that had to be broken does not count as fitting.
    bool Fits() => layout.Size.X <= served.Room.X + 0.5f && layout.Size.Y <= served.Room.Y + 0.5f && !layout.HasBrokenWord;

    protected internal override void Draw(Brush brush)
    {
        var done = Layout;
        if (done.Letters.Length == 0 || color.A == 0) return;
        if (outline is { } ink) DrawLetters(brush, done, ink.Fade(color.A / 255f), isOutline: true);
        DrawLetters(brush, done, color, isOutline: false);
    }

    void DrawLetters(Brush brush, TextLayout done, Color paint, bool isOutline)
    {
        var (min, max) = (Node.Rect?.Min ?? default, Node.Rect?.Max ?? default);
        var top = along switch
        {
            Along.Top => max.Y,
            Along.Middle => (min.Y + max.Y + done.Size.Y) / 2,
            _ => min.Y + done.Size.Y,
        };
        var half = brush.Fonts.CapHeight(face) / 2;
        for (var i = 0; i < done.Lines.Count; i++)
        {
            var line = done.Lines[i];
            var left = across switch
            {
                Across.Left => min.X,
                Across.Middle => (min.X + max.X - line.Width) / 2,
                _ => max.X - line.Width,
            };
            foreach (ref readonly var letter in done.Letters.Slice(line.FirstLetter, line.LetterCount))
            {
                var pen = new Vector2(left + letter.Pen.X, top - letter.Pen.Y);
                if (letter.Icon is { } icon)
                {
                    if (!isOutline) DrawInline(brush, icon, pen, letter.Size, half);
                    continue;
                }
                var own = isOutline ? paint : (letter.Color ?? paint).Fade(paint.A / 255f);
                brush.Letter(face, letter.Letter, pen, letter.Size, own, isOutline || letter.Color != null ? null : lower, isOutline);
            }
        }
    }

    /// Stands in the line like a tall capital.
    void DrawInline(Brush brush, string icon, Vector2 pen, float letterSize, float half)
    {
        var size = letterSize * TextLayout.IconSize;
        var low = pen.Y + letterSize * half - size / 2;
        brush.Icon(icon, new(pen.X, low), size, Color.White.Fade(color.A / 255f));
    }
}
