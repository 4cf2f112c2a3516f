namespace Tolvane.Engine.Interface;

/// A list of any length that keeps only as many rows as can be seen. Belongs on the scroll area's node.
public sealed class RecycledList : Component
{
    /// One row, its height taken from its element; it stays inactive itself.
    public SceneNode? row;
    public float gap;

    /// Fills a row with the entry of that number, each time one comes into sight.
    public Action<SceneNode, int>? onShow;

    readonly List<SceneNode> rows = [];
    readonly List<int> shown = [];
    ScrollArea scroll = null!;
    int count;

    public int Count
    {
        get => count;
        set
        {
            count = Math.Max(0, value);
            Refresh();
        }
    }

    float Step => (row?.Rect?.Size.Y ?? 1) + gap;

    protected internal override void Awake()
    {
        scroll = Get<ScrollArea>();
        scroll.AddListener(_ => Show());
        if (row != null) row.IsActive = false;
        if (count > 0) Refresh();
    }

    /// Fills all rows in sight anew, since what they show has changed.
    public void Refresh()
    {
        if (!IsAwake || scroll.content?.Rect is not { } content) return;
        content.Size = content.Size with { Y = MathF.Max(0, count * Step - gap) };
        for (var i = 0; i < shown.Count; i++) shown[i] = -1;
        Show();
    }

    void Show()
    {
        if (row?.Rect is not { } shape || scroll.content?.Rect is not { } content) return;
        var above = MathF.Max(0, content.LocalPosition.Y + content.Max.Y - Node.Rect!.Max.Y);
        var needed = (int)MathF.Ceiling(Node.Rect.Size.Y / Step) + 1;
        while (rows.Count < needed)
        {
            var fresh = row.Copy(scroll.content);
            rows.Add(fresh);
            shown.Add(-1);
        }
        var first = (int)(above / Step);
        for (var i = 0; i < rows.Count; i++)
        {
            // Each entry always has the same row, so that only newcomers are filled.
            var entry = first + (i - first % rows.Count + rows.Count) % rows.Count;
            var isThere = entry < count;
            rows[i].IsActive = isThere;
            if (!isThere || shown[i] == entry) continue;
            shown[i] = entry;
            var rect = rows[i].Rect!;
            rect.LocalPosition = new(rect.LocalPosition.X, content.Max.Y - entry * Step - rect.Max.Y);
            try { onShow?.Invoke(rows[i], entry); }
            catch (Exception fault) { App.Log.Fault(this, fault); }
        }
    }
}
