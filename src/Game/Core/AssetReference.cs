using Tolvane.Engine;

namespace Tolvane.Core;

/// An object template in a package of its own, which is there only while somebody needs it.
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
            try { Asset = content?.Invoke() ?? throw new InvalidOperationException($"package '{Name}' is empty"); }
            catch (Exception fault) { failure = fault; }
        }
        started.Finish(failure);
    }
}

/// Loads packages for several users at once, and lets go of each when the last of them has.
public static class AddressableManager
{
    sealed class State
    {
        public readonly Dictionary<AssetReference, int> Users = [];
    }

    public static Operation Load(AssetReference assetReference)
    {
        var users = App.Current.State<State>().Users;
        users[assetReference] = users.GetValueOrDefault(assetReference) + 1;
        return assetReference.LoadAssetAsync();
    }

    public static void Unload(AssetReference assetReference)
    {
        var users = App.Current.State<State>().Users;
        var left = users.GetValueOrDefault(assetReference) - 1;
        if (left > 0)
        {
            users[assetReference] = left;
            return;
        }
        users.Remove(assetReference);
        assetReference.ReleaseAsset();
    }
}
