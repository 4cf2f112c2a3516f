using Tolvane.Content.Battle;
using Tolvane.Content.Brawlers;
using Tolvane.Content.Combat;
using Tolvane.Content.DevScenes;
using Tolvane.Content.Holdings;
using Tolvane.Content.Interface;
using Tolvane.Content.KitGallery;
using Tolvane.Content.Overworld;
using Tolvane.Content.Services;
using Tolvane.Content.Stages;
using Tolvane.Core;
using Tolvane.Core.Startup;
using Tolvane.Engine;
using Tolvane.Engine.Backdrops;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Tutorial;

namespace Tolvane.Content.Startup;

/// The first scene: everything that lives as long as the game is made here, in this order, before the title opens.
static class Boot
{
    public const string SimpleScene = "Simple Initialization";

    /// Their lasting objects are made in this order.
    public static Feature[] Features =>
    [
        new StartupFeature(),
        new ServicesFeature(),
        new HoldingsFeature(),
        new CombatFeature(),
        new BrawlersFeature(),
        new StagesFeature(),
        new BattleFeature(),
        new Rewards.RewardsFeature(),
        new OverworldFeature(),
        new WidgetGallery.WidgetGalleryFeature(),
        new DevScenesFeature(),
        new KitGalleryFeature(),
    ];

    static (string Name, AInitializer Step)[] Steps() =>
    [
        ("Overlay", new LoadingScreenInit { _loadingScreenTemplate = Shell.LoadingOverlay() }),
        ("Progress", new VariableManagerLoader { _variableManager = Lasting(Variables()) }),
        .. Features.SelectMany(static feature => feature.LastingObjects)
            .Select(static lasting => (lasting.Name, new ObjectTemplateLoader { _objectTemplate = lasting.Template })),
        ("Game", new GameManagerLoader { _gameManager = Lasting(new GameManager { selectedCharactersData = Team.First() }) }),
        ("Ads", new AdManagerLoader { _adManager = ServicesFeature.AdManager() }),
        ("First Steps", new FtuxKeyInit()),
        ("Offers", new FirstOpenInit()),
        ("Notifications", new AndroidNotifChannelInit()),
        ("Alerts", new IOSNotifAuthorizationInit()),
        ("Permissions", new IOSPermissionInit()),
        ("Cloud", new CloudInit()),
        ("Sign-in", new CloudAuthInit()),
        ("Advertising", new AdsInit()),
        ("Friends", new SocialInit()),
        ("Attribution", new AttributionInit()),
        ("Gaming Services", new GamingServicesInit()),
        ("Purchases", new NoAdsInitializer()),
        ("Services", new ServiceInitializer()),
    ];

    /// Whether the scene makes the lasting objects itself.
    public static bool IsStart(string scene) => scene is GameStart.FirstScene or GameStart.StepsScene or SimpleScene;

    /// Runs the steps and leads nowhere.
    public static SceneNode Core()
    {
        var steps = Steps();
        var core = new SceneNode("core") { Components = { new SceneCore { _initializers = [.. steps.Select(step => step.Step)] } } };
        foreach (var (name, step) in steps) core.Children.Add(new(name) { Components = { step } });
        return core;
    }

    public static IEnumerable<SceneNode> Build()
    {
        var core = Core();
        core.Components.Add(new TitleScreenLoader());
        yield return core;
        yield return new("internet") { Components = { new InternetManager() } };
        // The title's drawings are fetched while the steps run.
        yield return new("title") { Components = { new BackdropRenderer { backdrop = TitleScreen.Place, seesFights = false } } };
        foreach (var fighter in TitleScreen.Cast()) yield return fighter;
    }

    /// The same beginning without steps: everything is there at once, and one component waits for the world outside.
    public static IEnumerable<SceneNode> BuildSimple()
    {
        foreach (var (_, step) in Steps())
            if (TemplateOf(step) is { } lasting) yield return lasting;
        var ads = new GoogleMobileAdInitializer();
        yield return new("start") { Components = { ads, new Initializer { controllers = [ads] } } };
    }

    static SceneNode? TemplateOf(AInitializer step) => step switch
    {
        LoadingScreenInit overlay => overlay._loadingScreenTemplate,
        ObjectTemplateLoader loader => loader._objectTemplate,
        VariableManagerLoader variables => variables._variableManager,
        AdManagerLoader ads => ads._adManager,
        GameManagerLoader game => game._gameManager,
        _ => null,
    };

    /// Nothing in it matters: it stays while all others are taken away.
    public static IEnumerable<SceneNode> Container() => [];

    static VariableManager Variables() => new() { _variables = [.. Features.SelectMany(static feature => feature.Variables)] };

    static SceneNode Lasting(Component component) => new(component.GetType().Name) { Components = { component } };
}
