using System.Numerics;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine;

namespace Tolvane.Brawlers;

/// What one finger has done since it came down. Its origin may trail behind it, so that a thumb that has wandered off
/// turns round at once.
public struct TouchRecord
{
    public int id;
    public double timeStart;
    public float pressDuration;
    public Vector2 originalReadOnly, originPosition, currentScreenPosition;
    public float maxMovementFromOrigin;

    public readonly bool HasDragged => maxMovementFromOrigin > GlobalSettings.pressError;
    public readonly bool IsPress => pressDuration >= GlobalSettings.pressThreshold;
    public readonly bool IsSwipe => !IsPress && maxMovementFromOrigin > GlobalSettings.minSwipeDistance;
    public readonly Vector2 GetDirection() => currentScreenPosition - originPosition;

    public void Update(Vector2 position)
    {
        currentScreenPosition = position;
        maxMovementFromOrigin = MathF.Max(maxMovementFromOrigin, Vector2.Distance(originPosition, position));
        pressDuration += App.Current.Time.Delta;
        ClampOrigin();
    }

    void ClampOrigin()
    {
        if (GlobalSettings.controllerAnchorType != ControllerAnchorType.CLAMP_ORIGIN) return;
        var (way, longest) = (GetDirection(), GlobalSettings.maxAnchorClamp);
        if (way.Length() > longest) originPosition = currentScreenPosition - way.Normalized() * longest;
    }
}

/// The records of all fingers that are down.
public sealed class TouchRecorder
{
    /// Answered for a finger that has none.
    static readonly TouchRecord Nothing = new() { id = -1 };

    readonly List<TouchRecord> records = [];

    public IReadOnlyList<TouchRecord> Records => records;

    public void AddTouchRecord(int id, Vector2 origin)
    {
        DeleteTouchRecord(id);
        records.Add(new() { id = id, timeStart = App.Current.Time.Now, originalReadOnly = origin, originPosition = origin });
    }

    public TouchRecord UpdateTouchRecord(int id, Vector2 position)
    {
        var index = IndexOf(id);
        if (index < 0) return Nothing;
        var record = records[index];
        record.Update(position);
        return records[index] = record;
    }

    public void DeleteTouchRecord(int id)
    {
        var index = IndexOf(id);
        if (index >= 0) records.RemoveAt(index);
    }

    public void Clear() => records.Clear();
    public bool HasTouchRecord(int id) => IndexOf(id) >= 0;
    public bool HasRecords() => records.Count > 0;
    public TouchRecord GetTouchRecord(int id) => IndexOf(id) is >= 0 and var index ? records[index] : Nothing;

    /// The finger that steers.
    public TouchRecord GetMovementTouchRecord()
    {
        foreach (var record in records)
            if (record.HasDragged && record.IsPress) return record;
        return Nothing;
    }

    int IndexOf(int id)
    {
        for (var i = 0; i < records.Count; i++)
            if (records[i].id == id) return i;
        return -1;
    }
}
