using Tolvane.Engine;

namespace Tolvane.Stages;

/// Hears when something that had to be done is done.
public interface ISectionObserver
{
    void OnObservedObjectiveCompleted(SectionObjective objective);
    void AllObjectivesComplete(SectionObjective? objective);
}

/// Makes any object something that has to be done before the fight goes on. Being switched off counts as done, and being switched
/// on again opens it anew.
public class SectionObjective : Component
{
    Action<SectionObjective>? _onCompleteEvent;

    public bool IsCompleted { get; private set; }
    public bool IsInitialized { get; private set; }

    public virtual void Initialize()
    {
        IsCompleted = false;
        IsInitialized = true;
    }

    /// However often it asks, an observer hears each report once.
    public virtual void RegisterObserver(ISectionObserver observer)
    {
        _onCompleteEvent -= observer.OnObservedObjectiveCompleted;
        _onCompleteEvent += observer.OnObservedObjectiveCompleted;
    }

    public virtual void RemoveObserver(ISectionObserver observer) => _onCompleteEvent -= observer.OnObservedObjectiveCompleted;

    public virtual void OnSelfCompleted()
    {
        if (IsCompleted || !IsInitialized || _onCompleteEvent is not { } observers) return;
        // Marked first: an observer may switch this object off, which would report it a second time.
        IsCompleted = true;
        observers(this);
    }

    public void Reset() => IsCompleted = false;

    protected override void OnEnable() => IsCompleted = false;

    /// A stage that is being left has not been won.
    protected override void OnDisable()
    {
        if (!IsUnloading) OnSelfCompleted();
    }
}
