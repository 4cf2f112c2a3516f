using Tolvane.Engine;

namespace Tolvane.Core.Startup;

/// How far a scene core has come, for whoever wants to follow it.
public sealed class SceneCoreModel
{
    public Reactive<bool> OnIsDoneChange { get; } = new();
    public Reactive<int> OnCurrentChange { get; } = new();
    public Reactive<int> OnTotalChange { get; } = new();

    public bool IsDone { get => OnIsDoneChange.Value; set => OnIsDoneChange.Value = value; }

    /// Entries taken so far, empty ones included.
    public int Current { get => OnCurrentChange.Value; set => OnCurrentChange.Value = value; }
    public int Total { get => OnTotalChange.Value; set => OnTotalChange.Value = value; }
}
