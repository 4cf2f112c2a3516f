using Tolvane.Engine;
using Tolvane.Services;

namespace Tolvane.Core.Startup;

public sealed class CloudInit : AInitializer
{
    public float timeout = 3;

    // Set by the client's thread, shown by the main one.
    volatile Exception? failedCheck;

    public override IEnumerator<Wait> IEInitialize()
    {
        yield return Wait.Frame;
        var cloud = OutsideServices.Current.Cloud;
        try { cloud.CheckAndFixDependencies().ContinueWith(OnCloudChecked, TaskContinuationOptions.ExecuteSynchronously); }
        catch (Exception failure)
        {
            ReportFailure(failure);
            Complete();
        }
        for (var timeSpent = 0f; !IsDone();)
        {
            timeSpent += Time.Delta;
            yield return Wait.Frame;
            if (IsDone() || timeSpent < timeout) continue;
            App.Log.Warning("the cloud client is still loading; waiting is skipped");
            Complete();
        }
        if (failedCheck != null) ReportFailure(failedCheck);
    }

    void OnCloudChecked(Task<int> task)
    {
        try
        {
            if (task.Result != ICloudClient.Available)
                App.Log.Error($"the cloud client's dependencies could not be resolved: {task.Result}");
            else App.Log.Info("the cloud client is ready");
        }
        catch (Exception failure) { failedCheck = failure.InnerException ?? failure; }
        Complete();
    }
}
