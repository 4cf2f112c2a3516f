namespace Tolvane.Core.Startup;

/// How far a scene core has come, for whoever wants to follow it.
public sealed class SceneCoreModel
{
    public Action<bool>? OnIsDoneChange { get; set; }
    public Action<int>? OnCurrentChange { get; set; }
    public Action<int>? OnTotalChange { get; set; }

    public bool IsDone { get; set => Observed.Set(ref field, value, OnIsDoneChange); }

    /// Entries taken so far, empty ones included.
    public int Current { get; set => Observed.Set(ref field, value, OnCurrentChange); }
    public int Total { get; set => Observed.Set(ref field, value, OnTotalChange); }
}
