using Tolvane.Engine;
using Tolvane.Menus;

namespace Tolvane.Core.Startup;

/// One step of getting a scene ready: its routine works, and its done flag lets the next step begin.
public interface IInitialize
{
    float Progress { get; }
    IEnumerator<Wait> IEInitialize();
    bool IsDone();
}

/// Marks the component that gets a scene ready.
public interface ICore;

public abstract class AInitializer : Component, IInitialize
{
    // Clients may report from their own threads.
    volatile float _progress;
    volatile bool _isDone;

    public virtual float Progress => _progress;
    public abstract IEnumerator<Wait> IEInitialize();
    public virtual bool IsDone() => _isDone;

    protected void SetProgress(float progress) => _progress = progress;
    protected void SetIsDone(bool isDone) => _isDone = isDone;

    protected internal void Complete()
    {
        SetProgress(1);
        SetIsDone(true);
    }

    /// Tells the player and the log; play goes on without whatever failed.
    protected internal void ReportFailure(Exception failure)
    {
        Notif.Show($"Error in {GetType().Name}: {failure.Message}", 1);
        App.Log.Error($"{failure.Message}: {failure.StackTrace}");
    }
}

/// The usual step: one frame later it does its work, and whatever happens it is done then.
public abstract class AGuardedInitializer : AInitializer
{
    public override IEnumerator<Wait> IEInitialize()
    {
        yield return Wait.Frame;
        try { Work(); }
        catch (Exception failure) { ReportFailure(failure); }
        Complete();
    }

    protected abstract void Work();
}

/// A step that starts an outside client and gives it some time to answer. A late answer still counts, but nobody waits for it.
public abstract class AClientInitializer : AInitializer
{
    public float timeout = 10;

    public override IEnumerator<Wait> IEInitialize()
    {
        yield return Wait.Frame;
        try { StartClient(); }
        catch (Exception failure)
        {
            OnStartFailed(failure);
            Complete();
        }
        for (var waited = 0f; !IsDone(); waited += Time.Delta)
        {
            if (waited >= timeout)
            {
                App.Log.Warning($"{GetType().Name}: no answer after {timeout:0.#} s, going on without it");
                Complete();
            }
            else yield return Wait.Frame;
        }
    }

    protected abstract void StartClient();

    protected virtual void OnStartFailed(Exception failure) => ReportFailure(failure);
}
