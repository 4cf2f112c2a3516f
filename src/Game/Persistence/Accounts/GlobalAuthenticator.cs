using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Services;

namespace Tolvane.Persistence.Accounts;

/// Who is signed in to the cloud.
public sealed class GlobalAuthenticator : Component
{
    bool isLoading;

    public static GlobalAuthenticator? instance => App.Current.Single<GlobalAuthenticator>();

    public CloudUser? FirebaseUser { get; set; }

    /// Raised each time a sign-in begins or ends.
    public Action? OnLoadingChange { get; set; }

    public bool IsLoading
    {
        get => isLoading;
        set
        {
            if (isLoading == value) return;
            isLoading = value;
            OnLoadingChange.Raise(this);
        }
    }

    protected override void Awake() => BecomePersistentSingle<GlobalAuthenticator>();
}
