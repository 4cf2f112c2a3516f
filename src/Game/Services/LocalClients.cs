using System.Globalization;
using System.Text.Json;
using Tolvane.Engine;

namespace Tolvane.Services;

public sealed class LocalAdvertising : StandIn, IAdvertisingClient
{
    public bool RaisesEventsOnMainThread { get; set; }
    public void Initialize(Action<string> onInitialized) => Answer(failure => onInitialized(failure?.Message ?? "ready"));
}

public sealed class LocalSocial : StandIn, ISocialClient
{
    Action<bool>? hideGame;

    public bool IsInitialized { get; private set; }
    public int ActivationCount { get; private set; }

    public void Initialize(Action onInitialized, Action<bool>? onHideGame)
    {
        hideGame = onHideGame;
        Answer(failure =>
        {
            IsInitialized = failure == null;
            onInitialized();
        });
    }

    public void ActivateApp() => ActivationCount++;

    /// As when a window of the network comes before the game, or goes.
    public void Cover(bool isGameShown) => hideGame?.Invoke(isGameShown);
}

public sealed class LocalAttribution : StandIn, IAttributionClient
{
    public void Start(string developerKey, string appId, IConversionListener listener, bool isDebug) => Answer(failure =>
    {
        if (failure != null) listener.onConversionDataFail(failure.Message);
        else listener.onConversionDataSuccess("""{"media_source":"organic","campaign":""}""");
    });
}

public sealed class LocalCloud : StandIn, ICloudClient
{
    /// What the check finds; 0 is well.
    public int Status { get; set; }

    public Task<int> CheckAndFixDependencies() => AnswerOnWorker(Status);
}

/// Nobody is signed in until an account has been made on this machine.
public sealed class LocalAccounts : IAccountService
{
    public CloudUser? CurrentUser { get; private set; }
    public event EventHandler? StateChanged;

    public void SignIn(CloudUser? user)
    {
        CurrentUser = user;
        StateChanged?.Invoke(this, EventArgs.Empty);
    }
}

public sealed class LocalGamingServices : StandIn, IGamingServices
{
    public string Environment { get; private set; } = "";

    public Task Initialize(string environment)
    {
        Environment = environment;
        return AnswerOnWorker(true);
    }
}

/// Nothing can be shown while the game is closed; what waits can be looked at.
public sealed class LocalNotifications : INotificationClient
{
    public HashSet<string> Channels { get; } = [];
    public Dictionary<int, (string Title, string Message, DateTime Due)> Waiting { get; } = [];

    public void RegisterChannel(string id, string name) => Channels.Add(id);
    public void Send(int id, string channel, string title, string message, TimeSpan delay) =>
        Waiting[id] = (title, message, App.Current.Clock.Now + delay);
    public void Cancel(int id) => Waiting.Remove(id);
}

/// Nothing leaves this machine; the last reports can be looked at.
public sealed class LocalAnalytics : IAnalyticsSink
{
    const int Kept = 100;

    public Queue<(string Name, (string Name, object Value)[] Parameters)> Reports { get; } = [];

    public void Report(string name, (string Name, object Value)[] parameters)
    {
        if (Reports.Count == Kept) Reports.Dequeue();
        Reports.Enqueue((name, parameters));
    }
}

/// Reads "remote-config.json" in the data folder, so that switches can be tried out while the game runs.
public sealed class LocalRemoteConfig : StandIn, IRemoteConfig
{
    readonly Dictionary<string, object> values = [];

    public bool IsReachable { get; set; } = true;

    public void SetDefaults(IReadOnlyDictionary<string, object> defaults)
    {
        foreach (var (key, value) in defaults) values.TryAdd(key, value);
    }

    public Task FetchAndActivate()
    {
        var file = Path.Combine(App.Current.Options.DataFolder, "remote-config.json");
        if (App.Current.Options.DataFolder.Length > 0 && File.Exists(file)) Take(File.ReadAllText(file));
        return AnswerOnWorker(true);
    }

    public long GetNumber(string key) => long.TryParse(GetText(key), CultureInfo.InvariantCulture, out var number) ? number : 0;
    public string GetText(string key) =>
        values.TryGetValue(key, out var value) ? Convert.ToString(value, CultureInfo.InvariantCulture)! : "";

    void Take(string json)
    {
        using var text = JsonDocument.Parse(json);
        foreach (var entry in text.RootElement.EnumerateObject()) values[entry.Name] = entry.Value.ToString();
    }
}
