using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Services;

namespace Tolvane.Core.Startup;

/// Something that the simple start-up sets going, one each frame.
public abstract class Controller : Component
{
    public abstract void Initialize();
}

public sealed class GoogleMobileAdInitializer : Controller
{
    public override void Initialize() =>
        OutsideServices.Current.Advertising.Initialize(_ => App.Messages.Publish(new GoogleMobileAdInitializedSignal(IsInitialized: true)));
}

/// The whole start-up in one component, for a first scene without a scene core.
public sealed class Initializer : Component
{
    sealed class State
    {
        // Set by the cloud client's thread.
        public volatile bool CloudDone;
    }

    public Controller?[] controllers = [];
    public float timeout = 15;

    protected override void Awake() => App.Input.FocusChanged += OnFocus;

    protected override void Start()
    {
        StartInitialization();
        PlayerPrefs.SetInt(FirstOpenInit.Key, 1);
    }

    protected override void OnDestroy() => App.Input.FocusChanged -= OnFocus;

    public void StartInitialization() => StartRoutine(IEInitialize());

    IEnumerator<Wait> IEInitialize()
    {
        Guard(ActivateSocial);
        yield return Wait.Frame;
        foreach (var controller in controllers)
        {
            if (!controller.Alive()) continue;
            Guard(controller.Initialize);
            yield return Wait.Frame;
        }
        Guard(CheckCloud);
        yield return Wait.Frame;
        var state = App.State<State>();
        for (var timeSpent = 0f; !state.CloudDone && timeSpent < timeout; timeSpent += Time.Delta) yield return Wait.Frame;
        if (state.CloudDone) App.Log.Info("the cloud's dependencies are loaded");
        else App.Log.Warning("the cloud client is still loading");
        FtuxKeyInit.Migrate(App);
        yield return Wait.Seconds(1);
        LoadTitleScene();
    }

    public void LoadTitleScene() =>
        SceneLoaderMain.instance.LoadSceneAsync(GlobalConstants.SCENE_NAME_TITLESCREEN, LoadSceneMode.Single, unload: true);

    public void CheckCloud()
    {
        var (state, log) = (App.State<State>(), App.Log);
        OutsideServices.Current.Cloud.CheckAndFixDependencies().ContinueWith(check =>
        {
            if (check is { IsCompletedSuccessfully: true, Result: ICloudClient.Available }) log.Info("the cloud client is ready");
            else log.Error("the cloud client's dependencies could not be resolved");
            state.CloudDone = true;
        }, TaskContinuationOptions.ExecuteSynchronously);
    }

    public void SocialInitCallback()
    {
        if (OutsideServices.Current.Social.IsInitialized) OutsideServices.Current.Social.ActivateApp();
    }

    void ActivateSocial()
    {
        var social = OutsideServices.Current.Social;
        if (social.IsInitialized) social.ActivateApp();
        else social.Initialize(SocialInitCallback, onHideGame: null);
    }

    void OnFocus(bool hasFocus)
    {
        if (hasFocus) Guard(ActivateSocial);
    }

    /// Nothing that fails here may keep the player from the title.
    void Guard(Action work)
    {
        try { work(); }
        catch (Exception failure)
        {
            Notif.Show($"Error in {nameof(Initializer)}: {failure.Message}", 1);
            App.Log.Error($"{failure.Message}: {failure.StackTrace}");
        }
    }
}
