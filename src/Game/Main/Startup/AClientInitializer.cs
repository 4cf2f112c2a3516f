using Tolvane.Engine;

namespace Tolvane.Main.Startup;

/// <summary>
/// A start-up step that starts the client of an external service and waits some time for its answer. A later answer still counts, but the start-up
/// does not wait for it.
/// </summary>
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
