using Tolvane.Engine;

namespace Tolvane.Core.Startup;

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
