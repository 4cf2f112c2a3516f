using Tolvane.Engine;

namespace Tolvane.Main.Startup;

/// <summary>The usual start-up step. Does its work after one frame, and is then done, even if the work failed.</summary>
public abstract class AGuardedInitializer : AInitializer
{
    public override IEnumerator<Wait> IEInitialize()
    {
        yield return Wait.Frame;
        try { DoWork(); }
        catch (Exception failure) { ReportFailure(failure); }
        Complete();
    }

    protected abstract void DoWork();
}
