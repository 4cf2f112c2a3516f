using Tolvane.Engine;

namespace Tolvane.Core;

/// An object template in a package of its own, loaded on demand and released after use.
public sealed class AssetReference : Asset
{
    /// Makes the template; asked for anew after each release.
    public Func<SceneNode>? content;

    /// What must be ready before the template is of use, such as its drawings.
    public Func<Operation?>? preparation;

    Operation? load;

    /// None until it is loaded.
    public SceneNode? Asset { get; private set; }

    /// A second caller waits for the same load. It never ends inside this call.
    public Operation LoadAssetAsync()
    {
        if (load is { HasFailed: false }) return load;
        var started = load = new();
        App.Current.Post(() =>
        {
            if (preparation?.Invoke() is { } first) first.Then(done => Finish(started, done.Error));
            else Finish(started, null);
        });
        return started;
    }

    public void ReleaseAsset()
    {
        Asset = null;
        load = null;
    }

    void Finish(Operation started, Exception? failure)
    {
        // Released meanwhile: nobody waits for the template any more.
        if (load == started && failure == null)
        {
            try
            {
                Asset = content?.Invoke();
                if (Asset == null)
                {
                    // Whoever asked for it says so on the screen.
                    failure = new InvalidOperationException($"package '{Name}' is empty");
                    App.Current.Log.Error(failure.Message);
                }
            }
            catch (Exception fault)
            {
                failure = fault;
                App.Current.Log.Fault($"package '{Name}'", fault);
            }
        }
        started.Finish(failure);
    }
}
