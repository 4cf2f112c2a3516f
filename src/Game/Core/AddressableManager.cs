using Tolvane.Engine;

namespace Tolvane.Core;

/// <summary>Loads packages that several objects may use at the same time. A package is released when the last of these objects unloads it.</summary>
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
