using Tolvane.Engine;

namespace Tolvane.Services;

/// Everything beyond this machine that the game speaks to. On a desktop each has a local stand-in that really does its part.
/// A test, or a build for a shop, puts others in their place before the first scene.
public sealed class OutsideServices
{
    public IAdvertisingClient Advertising { get; set; } = new LocalAdvertising();
    public ISocialClient Social { get; set; } = new LocalSocial();
    public IAttributionClient Attribution { get; set; } = new LocalAttribution();
    public ICloudClient Cloud { get; set; } = new LocalCloud();
    public IAccountService Accounts { get; set; } = new LocalAccounts();
    public IGamingServices Gaming { get; set; } = new LocalGamingServices();
    public IAnalyticsSink Analytics { get; set; } = new LocalAnalytics();
    public IRemoteConfig RemoteConfig { get; set; } = new LocalRemoteConfig();
    public INotificationClient Notifications { get; set; } = new LocalNotifications();

    public static OutsideServices Current => App.Current.State<OutsideServices>();
}

public interface IAdvertisingClient
{
    /// Whether the client's events must come on the main thread.
    bool RaisesEventsOnMainThread { get; set; }
    void Initialize(Action<string> onInitialized);
}

public interface ISocialClient
{
    bool IsInitialized { get; }

    /// The second callback hears false when the client covers the game, and true when it uncovers it.
    void Initialize(Action onInitialized, Action<bool>? onHideGame);
    void ActivateApp();
}

/// Tells where new players came from.
public interface IAttributionClient
{
    void Start(string developerKey, string appId, IConversionListener listener, bool isDebug);
}

public interface IConversionListener
{
    void onConversionDataSuccess(string conversionData);
    void onConversionDataFail(string error);
    void onAppOpenAttribution(string attributionData);
    void onAppOpenAttributionFailure(string error);
}

public interface ICloudClient
{
    public const int Available = 0;

    /// Answers on a thread of its own.
    Task<int> CheckAndFixDependencies();
}

/// A signed-in account of the cloud.
public sealed record CloudUser(string UserId);

public interface IAccountService
{
    CloudUser? CurrentUser { get; }
    event EventHandler? StateChanged;
}

public interface IGamingServices
{
    Task Initialize(string environment);
}

public interface INotificationClient
{
    void RegisterChannel(string id, string name);

    /// Replaces what was sent under the same id.
    void Send(int id, string channel, string title, string message, TimeSpan delay);
    void Cancel(int id);
}

public interface IAnalyticsSink
{
    void Report(string name, (string Name, object Value)[] parameters);
}

public interface IRemoteConfig
{
    bool IsReachable { get; }
    void SetDefaults(IReadOnlyDictionary<string, object> values);

    /// Always from the server, whatever was fetched before.
    Task FetchAndActivate();
    long GetNumber(string key);
    string GetText(string key);
}
