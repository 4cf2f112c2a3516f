using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Tolvane.Engine.Drawing;

/// A file of pictures for screens: each group with an id is one. Its box says what belongs to it, in units of the canvas:
/// box="x y width height"; for icons of one size the file's own box serves them all. ink="4" draws a line around one.
public sealed class PictureSheet : Artwork
{
    readonly List<Vector4> boxes = [];

    public PictureSheet(string path, string name, bool holdsIcons = false)
    {
        HoldsIcons = holdsIcons;
        DrawingFile = path;
        var root = DrawingXml.Read(path);
        var pictures = new Dictionary<string, Picture>();
        foreach (var group in DrawingXml.NamedGroups(root))
        {
            var box = holdsIcons ? new(0, 0, IconSet.Side, IconSet.Side)
                : Box(group) ?? Box(root) ?? throw Fault(group, "a picture needs its place and size: box=\"x y width height\"");
            boxes.Add(box);
            var id = group.Attribute("id")!.Value;
            pictures[id] = new($"{name}/{id}", new(box.Z, box.W), new(0.5f)) { Sheet = this };
        }
        Pictures = pictures;
    }

    public string DrawingFile { get; }
    public bool HoldsIcons { get; }

    /// By id, in the order of the file.
    public IReadOnlyDictionary<string, Picture> Pictures { get; }

    /// Replaces colours of the file's palette: "lid:#f0432f; band:#ffd23f".
    public string Skin { get; init; } = "";

    public override void Withdraw()
    {
        base.Withdraw();
        foreach (var picture in Pictures.Values) picture.Withdraw();
    }

    protected override void TakeStamps(int page, Stamp[] stamps)
    {
        var next = 0;
        foreach (var picture in Pictures.Values)
        {
            // The stamp has a margin around the box.
            var stamp = stamps[next];
            var box = boxes[next++];
            var texels = (stamp.LowerRight - stamp.UpperLeft) / stamp.Size;
            var corner = new Vector2(box.X, box.Y) - stamp.Corner;
            picture.Place(page, stamp.UpperLeft + corner * texels, stamp.UpperLeft + (corner + new Vector2(box.Z, box.W)) * texels);
        }
    }

    public Vector4 BoxOf(int picture) => boxes[picture];

    Vector4? Box(XElement element)
    {
        if (element.Attribute("box")?.Value is not { } text) return null;
        float[] numbers = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(word => float.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : float.NaN)];
        if (numbers.Length == 4 && !numbers.Any(float.IsNaN)) return new(numbers[0], numbers[1], numbers[2], numbers[3]);
        throw Fault(element, $"box=\"{text}\" should be four numbers: x y width height");
    }

    ContentFault Fault(XElement at, string expected) => DrawingXml.Fault(DrawingFile, at, expected);
}
