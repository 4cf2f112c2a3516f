using Tolvane.Engine;
using Tolvane.Persistence.Accounts;
using Tolvane.Services;

namespace Tolvane.Core.Startup;

public sealed class AdsInit : AClientInitializer
{
    sealed class State
    {
        public bool IsInitialized;
    }

    /// Once true it stays so for the rest of the run.
    public static bool IsInitialized => App.Current.State<State>().IsInitialized;

    protected override void Awake() => OutsideServices.Current.Advertising.RaisesEventsOnMainThread = true;

    protected override void StartClient() => OutsideServices.Current.Advertising.Initialize(OnAdInitialized);

    public void OnAdInitialized(string status)
    {
        App.State<State>().IsInitialized = true;
        Publish(new GoogleMobileAdInitializedSignal(IsInitialized: true));
        Complete();
    }
}

public sealed class SocialInit : AClientInitializer
{
    protected override void StartClient()
    {
        var social = OutsideServices.Current.Social;
        if (social.IsInitialized) OnSocialInitialized();
        else social.Initialize(OnSocialInitialized, OnHideGame);
    }

    /// Fails silently: the game does not need it.
    protected override void OnStartFailed(Exception failure) { }

    public void OnSocialInitialized()
    {
        try
        {
            var social = OutsideServices.Current.Social;
            if (social.IsInitialized) social.ActivateApp();
            else App.Log.Error("the social client failed to initialise");
        }
        catch (Exception failure) { ReportFailure(failure); }
        Complete();
    }

    public void OnHideGame(bool isGameShown)
    {
        App.Time.Scale = isGameShown ? 1 : 0;
        if (isGameShown) DevTools.SpeedRunStageController.instance?.ApplySpeedRun();
    }
}

public sealed class AttributionInit : AGuardedInitializer
{
    protected override void Work() => App.Add(new("Attribution") { Components = { new AttributionObject() } }).Persist();
}

public sealed class CloudAuthInit : AGuardedInitializer
{
    protected override void Work()
    {
        // Not this step, which goes with the first scene: accounts change as long as the game runs.
        var accounts = OutsideServices.Current.Accounts;
        var app = App;
        accounts.StateChanged += (sender, _) => AuthStateChanged(app, accounts);
        AuthStateChanged(app, accounts);
    }

    public static void AuthStateChanged(App app, IAccountService accounts)
    {
        try
        {
            var authenticator = app.Single<GlobalAuthenticator>() ?? throw new InvalidOperationException("there is no authenticator");
            var current = accounts.CurrentUser;
            var known = authenticator.CloudUser;
            if (ReferenceEquals(current, known)) return;
            // Ids are kept out of the log, which players send along with reports.
            if (known != null && current == null) app.Log.Info("Signed out");
            authenticator.CloudUser = current;
            if (current != null) app.Log.Info("Signed in");
            authenticator.IsLoading = false;
        }
        catch (Exception failure) { app.Log.Error($"Error in authentication state: {failure.Message}"); }
    }
}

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

public sealed class GamingServicesInit : AInitializer
{
    public string environment = "production";
    public float timeout = 10;

    public override IEnumerator<Wait> IEInitialize()
    {
        var start = OutsideServices.Current.Gaming.Initialize(environment);
        for (var waited = 0f; !start.IsCompleted && waited < timeout; waited += Time.Delta) yield return Wait.Frame;
        if (!start.IsCompletedSuccessfully) App.Log.Warning("the gaming services are not there");
        Complete();
    }
}
