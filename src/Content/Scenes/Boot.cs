using Tolvane.Content.Combat;
using Tolvane.Content.Interface;
using Tolvane.Core;
using Tolvane.Core.GameEventSystem;
using Tolvane.Core.Startup;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Engine.Settings;
using Tolvane.Menus;
using Tolvane.Modes;
using Tolvane.Persistence;
using Tolvane.Persistence.Accounts;
using Tolvane.Tutorial;

namespace Tolvane.Content.Scenes;

/// The first scene: everything that lives as long as the game is made here, in this order, before the title opens.
static class Boot
{
    /// Outside clients have this long to answer before the player sees the title; what comes later still counts.
    const float Patience = 0.3f;

    static readonly string[] Variables =
    [
        GlobalConstants.NO_ADS_VARIABLE, GlobalConstants.TUTORIAL_STAGE_SELECT_START, GlobalConstants.PET_TUTORIAL, GlobalConstants.TICKET_MACHINE,
        GlobalConstants.STARTER_PACK_1_UNLOCK, GlobalConstants.BOOSTER_PACK_2_UNLOCK, GlobalConstants.EVENT_MODE_UNLOCK_ANIM,
        GlobalConstants.RAVEV_BUFFET_MODE_UNLOCK_ANIM, GlobalConstants.DISPATCH_MODE_UNLOCK_ANIM, GlobalConstants.PREMIUM_SHOP_UNLOCK_ANIM,
        GlobalConstants.VENDO_SHOP_UNLOCK_ANIM, GlobalConstants.FREE_DELUXE_AD_COUNTER, GlobalConstants.SEVEN_DAY_RESET,
    ];

    static (string Name, AInitializer Step)[] Steps() =>
    [
        ("Overlay", new LoadingScreenInit { _loadingScreenTemplate = Shell.LoadingOverlay() }),
        ("Messages", new ObjectTemplateLoader { _objectTemplate = Shell.Toast() }),
        ("Scenes", new ObjectTemplateLoader { _objectTemplate = Lasting(new SceneLoaderMain()) }),
        ("Settings", new ObjectTemplateLoader { _objectTemplate = Lasting(Tuning.Build()) }),
        ("Progress", new VariableManagerLoader { _variableManager = Lasting(new VariableManager { _variables = [.. Variables.Select(name => new Variable(name, "0"))] }) }),
        ("Account", new ObjectTemplateLoader { _objectTemplate = Lasting(new GlobalAuthenticator()) }),
        ("Game", new GameManagerLoader { _gameManager = Lasting(new GameManager { selectedCharactersData = Stages.Team.First() }) }),
        ("Brawlers", new ObjectTemplateLoader { _objectTemplate = Lasting(Stages.Team.CreateManager()) }),
        ("Stages", new ObjectTemplateLoader { _objectTemplate = Lasting(App.Current.State<Stages.Catalogue>().CreateManager()) }),
        ("Inventory", new ObjectTemplateLoader { _objectTemplate = Lasting(App.Current.State<Stages.Catalogue>().CreateInventory()) }),
        ("Energy", new ObjectTemplateLoader { _objectTemplate = Lasting(new EnergyManager()) }),
        ("Tickets", new ObjectTemplateLoader { _objectTemplate = Lasting(new SkipTicketSystem()) }),
        ("Savings", new ObjectTemplateLoader { _objectTemplate = Lasting(new ProgressWarden()) }),
        ("News", new ObjectTemplateLoader { _objectTemplate = Lasting(new RemoteConfigManager()) }),
        ("Quests", new ObjectTemplateLoader { _objectTemplate = Lasting(new GameEventManager()) }),
        ("Updates", new ObjectTemplateLoader { _objectTemplate = Lasting(new UpdateManager()) }),
        ("First Steps", new FtuxKeyInit()),
        ("Offers", new FirstOpenInit()),
        ("Notifications", new AndroidNotifChannelInit()),
        ("Cloud", new CloudInit { timeout = Patience }),
        ("Sign-in", new CloudAuthInit()),
        ("Advertising", new AdsInit { timeout = Patience }),
        ("Friends", new SocialInit { timeout = Patience }),
        ("Attribution", new AttributionInit()),
        ("Gaming Services", new GamingServicesInit { timeout = Patience }),
        ("Purchases", new NoAdsInitializer()),
        ("Services", new ServiceInitializer()),
    ];

    public static IEnumerable<SceneNode> Build()
    {
        var steps = Steps();
        var core = new SceneNode("core") { Components = { new TitleScreenLoader(), new SceneCore { _initializers = [.. steps.Select(step => step.Step)] } } };
        foreach (var (name, step) in steps) core.Children.Add(new(name) { Components = { step } });
        yield return core;
        // The title's drawings are fetched while the steps run.
        yield return new("title") { Components = { new SettingRenderer { setting = TitleScreen.Place, seesFights = false } } };
        foreach (var fighter in TitleScreen.Team()) yield return fighter;
    }

    /// The same beginning without steps: everything is there at once, and one component waits for the world outside.
    public static IEnumerable<SceneNode> BuildSimple()
    {
        foreach (var (_, step) in Steps())
            if (TemplateOf(step) is { } lasting) yield return lasting;
        var ads = new GoogleMobileAdInitializer();
        yield return new("start") { Components = { ads, new Initializer { controllers = [ads], timeout = Patience } } };
    }

    static SceneNode? TemplateOf(AInitializer step) => step switch
    {
        LoadingScreenInit overlay => overlay._loadingScreenTemplate,
        ObjectTemplateLoader loader => loader._objectTemplate,
        VariableManagerLoader variables => variables._variableManager,
        GameManagerLoader game => game._gameManager,
        _ => null,
    };

    /// Nothing in it matters: it stays while all others are taken away.
    public static IEnumerable<SceneNode> Container() => [];

    static SceneNode Lasting(Component component) => new(component.GetType().Name) { Components = { component } };
}
