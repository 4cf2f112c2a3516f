namespace Tolvane.Services;

/// A signed-in account of the cloud.
public sealed record CloudUser(string UserId)
{
    public string DisplayName { get; init; } = "";

    /// The ways of signing in to it, in the order in which they were linked.
    public IReadOnlyList<string> LinkedProviders { get; init; } = [];
}

public static class ProviderIds
{
    public const string Password = "password", Google = "google.com", Facebook = "facebook.com", Apple = "apple.com";
}

/// A provider's proof of who the player is. No record, so that printing one shows no token.
public sealed class Credential(string providerId, string token)
{
    public string ProviderId => providerId;
    public string Token => token;
    public string AccessToken { get; init; } = "";
    public string RawNonce { get; init; } = "";
    public string AuthorizationCode { get; init; } = "";
}

public enum CloudError
{
    Offline,
    Unavailable,
    TimedOut,
    Cancelled,
    InvalidEmail,
    WeakPassword,
    EmailInUse,
    WrongPassword,
    InvalidCredential,
    NotSignedIn,
    PermissionDenied,
    NotFound,
    InvalidValue,
    AlreadyLinked,

    /// The cloud's file was damaged, and has been mended as far as possible.
    Damaged,

    /// A later version of the game has written the cloud's file.
    OfLaterVersion,
}

/// Why the cloud refused a request.
public sealed class CloudException(CloudError error, string? detail = null) : Exception(detail == null ? $"{error}" : $"{error}: {detail}")
{
    public CloudError Error => error;
}

/// Its tasks end on a thread of their own. The session outlasts the run.
public interface IAccountService
{
    CloudUser? CurrentUser { get; }

    /// Raised on the main thread: inside `SignOut`, or at the start of the frame after a task has changed the account.
    event EventHandler? StateChanged;

    /// Also signs in.
    Task<CloudUser> CreateUser(string email, string password);
    Task<CloudUser> SignIn(string email, string password);

    /// The first sign-in of a provider's identity creates its account.
    Task<CloudUser> SignIn(Credential credential);
    void SignOut();

    /// The account's documents stay.
    Task DeleteCurrentUser();
}
