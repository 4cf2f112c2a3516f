using Tolvane.Core.GameEventSystem;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;

namespace Tolvane.Core;

public enum LoadSceneMode { Single, Additive }

/// Frames seen while a new scene settles.
public readonly record struct FpsSamplingData(float SampleCount, float TotalFps)
{
    public float AverageFps => TotalFps / SampleCount;
}

/// Loads and unloads scenes behind the loading overlay.
public sealed class SceneLoaderMain : Component
{
    const int SamplesToSettle = 30;
    const float LongestSettling = 2, EnoughFps = 30;

    /// Seconds. Enough to build a run and let it settle.
    const float LongestHurry = 6;

    /// An empty scene that stays while all others are taken away.
    public string containerSceneName = "Container";

    readonly Queue<(string[] Names, LoadSceneMode Mode, bool Unload)> waiting = [];
    bool isLoading;

    /// Made when a scene was opened without the start-up.
    public static SceneLoaderMain instance => App.Current.SingleOrNew<SceneLoaderMain>("Scene Loader");

    /// Called once, at the end of the next load.
    public Action? OnLoadingDone { get; set; }

    protected override void Awake() => BecomePersistentSingle<SceneLoaderMain>();

    /// At once and without the overlay.
    public void LoadScene(string sceneName, LoadSceneMode loadSceneMode) =>
        App.Scenes.Load(sceneName, loadSceneMode == LoadSceneMode.Additive);

    public void LoadSceneAsync(string sceneName, LoadSceneMode loadSceneMode, bool unload) =>
        LoadSceneAsync([sceneName], loadSceneMode, unload);

    /// One load at a time. The same one asked for again, as by a second tap, is the one that runs already.
    public void LoadSceneAsync(string[] sceneNames, LoadSceneMode loadSceneMode, bool unload)
    {
        foreach (var load in waiting)
            if (load.Names.SequenceEqual(sceneNames)) return;
        waiting.Enqueue((sceneNames, loadSceneMode, unload));
        if (!isLoading) StartRoutine(IELoadAll());
    }

    IEnumerator<Wait> IELoadAll()
    {
        isLoading = true;
        while (waiting.TryPeek(out var next))
        {
            yield return Wait.Until(StartRoutine(IELoadSceneAsync(next.Names, next.Mode, next.Unload)));
            waiting.Dequeue();
        }
        isLoading = false;
    }

    IEnumerator<Wait> IELoadSceneAsync(string[] sceneNames, LoadSceneMode loadSceneMode, bool unload)
    {
        LoadingScreen.Show(1);
        if (Array.Find(sceneNames, name => !App.Scenes.Exists(name)) is { } unknown)
        {
            // Checked before anything is unloaded, so the current scene stays.
            Refuse(unknown);
            yield break;
        }
        if (unload) yield return Wait.Until(StartRoutine(IEClear()));
        else yield return Wait.Frame;

        var loads = new SceneLoad[sceneNames.Length];
        for (var i = 0; i < loads.Length; i++)
        {
            App.Log.Info($"Loading scene {i + 1} of {loads.Length}.");
            // Only the first may take the place of the others, or they would take each other's.
            loads[i] = App.Scenes.Load(sceneNames[i], loadSceneMode == LoadSceneMode.Additive || i > 0, hold: true);
            while (loads[i] is { IsDone: false, Progress: < Scenes.ReadyProgress }) yield return Wait.Frame;
            if (loads[i].HasFailed)
            {
                Refuse(sceneNames[i]);
                // Nothing is left on the screen that could lead on.
                if (unload) LoadSceneAsync(GlobalConstants.SCENE_NAME_TITLESCREEN, LoadSceneMode.Single, unload: true);
                yield break;
            }
            App.Log.Info($"scene {sceneNames[i]} loaded!");
        }

        App.Log.Info("Enabling scene activation...");
        foreach (var load in loads) load.MayActivate = true;
        App.Log.Info("Allowing scene activation...");
        foreach (var load in loads)
        {
            while (!load.IsDone) yield return Wait.Frame;
            if (load != loads[0]) continue;
            App.Scenes.Active = load.Scene!;
            App.Log.Info($"Scene {load.Name} activated!");
        }

        LoadingScreen.Hurry(LongestHurry);
        // Taken out first: a callback may already add the next one.
        var done = OnLoadingDone;
        OnLoadingDone = null;
        done.Raise(this);
        if (IsSkipStabilization()) yield break;
        yield return Wait.Until(StartRoutine(FpsStabilizationRoutine()));
        LoadingScreen.Close();
    }

    IEnumerator<Wait> IEClear()
    {
        if (App.Scenes.Find(containerSceneName) is not { } container)
        {
            var load = App.Scenes.Load(containerSceneName, additive: true);
            while (!load.IsDone) yield return Wait.Frame;
            if (load.HasFailed) yield break;
            container = load.Scene!;
            App.Scenes.Active = container;
        }
        while (container.Nodes.Count > 0)
        {
            container.Nodes[0].Destroy();
            yield return Wait.Frame;
        }
        foreach (var name in App.Scenes.Loaded.Where(scene => scene != container).Select(static scene => scene.Name).ToArray())
            if (App.Scenes.Find(name) is { } scene)
                yield return Wait.Until(App.Scenes.Unload(scene));
        // Whatever switched the input off is gone now, and cannot switch it on again.
        EventSystemController.Enable();
        yield return Wait.Frame;
    }

    void Refuse(string sceneName)
    {
        App.Log.Error($"scene '{sceneName}' cannot be loaded");
        OnLoadingDone = null;
        LoadingScreen.Close();
        Notif.Tell("SCENE_MISSING", 2);
    }

    /// Other scenes take the overlay away themselves when they are ready.
    public bool IsSkipStabilization() =>
        App.Scenes.Active.Name is not (GlobalConstants.SCENE_NAME_OVERWORLD or GlobalConstants.SCENE_NAME_FTUX_STAGE);

    public FpsSamplingData SampleFps(FpsSamplingData data) =>
        new(data.SampleCount + 1, data.TotalFps + 1 / Math.Max(1e-4f, Time.RealDelta));

    /// The first frames of a large scene are slow; they stay hidden.
    public IEnumerator<Wait> FpsStabilizationRoutine()
    {
        var data = new FpsSamplingData();
        var endTime = Time.Now + LongestSettling;
        for (var left = SamplesToSettle; left > 0 && Time.Now < endTime; left--)
        {
            data = SampleFps(data);
            yield return Wait.Frames(3);
        }
        if (data.AverageFps < EnoughFps) yield return Wait.Seconds(0.5f);
    }
}
