using Tolvane.Engine;

namespace Tolvane.Persistence.Accounts;

/// Where a player signs in to the cloud.
public sealed class SignInUI : Component
{
    public SceneNode panel = null!;

    /// Raised with the last message when somebody has signed in.
    public Action<string>? OnSignIn { get; set; }

    public void Show() => panel.IsActive = true;
    public void HideImmediate() => panel.IsActive = false;
}
