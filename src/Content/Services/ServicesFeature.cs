using Tolvane.Content.Startup;
using Tolvane.Engine;
using Tolvane.Services;

namespace Tolvane.Content.Services;

/// Ads, analytics and notifications, with what a desktop shows in place of the phone's own.
sealed class ServicesFeature : Feature
{
    public override IEnumerable<LastingObject> LastingObjects =>
    [
        new("Analytics", new AnalyticsFile()),
        new("Reminders", new NotificationManager()),
        new("Tray", NotificationCard.Build()),
    ];

    public override IEnumerable<PanelEntry> Panels =>
    [
        .. Advertisers.All.Select(static advertiser => PanelEntry.Of<PracticeAdPoster>(
            $"ad-{advertiser.Name}", () => AdScreens.Poster(advertiser), static poster => poster.Pass(1))),
        new("ad-banner", static () => AdScreens.Banner(Advertisers.All[0])),
        PanelEntry.Of<NotificationTray>("notification", static () => App.Current.Find<NotificationTray>()!.Node,
            static _ => NotificationManager.CreateEnergyFull(0)),
        new("services", ServicesBench.Build),
    ];

    /// The three presenters and the practice ads. The start-up has a step of its own for it.
    public static SceneNode AdManager()
    {
        var settings = new AdSettings
        {
            rewardedUnits = OwnUnits(RewardAdPlacement.STAGE_CLEAR, RewardAdPlacement.TEST),
            interstitialUnits = OwnUnits(InterstitialAdPlacement.TEST),
            bannerUnits = OwnUnits(BannerAdPlacement.TEST),
        };
        var ads = Advertisers.All.Select(static one => new PracticeAd(() => AdScreens.Poster(one), () => AdScreens.Banner(one)));
        return new("Ad Manager")
        {
            Components =
            {
                new RewardedAdController { settings = settings },
                new InterstitialAdController { settings = settings },
                new BannerAdController { settings = settings },
                new AdAudioController(),
                new PracticeAds { ads = [.. ads] },
            },
        };
    }

    static Dictionary<T, string> OwnUnits<T>(params T[] onTestUnit) where T : struct, Enum =>
        Enum.GetValues<T>().Except(onTestUnit).ToDictionary(static placement => placement, static placement => $"practice/{placement}");
}
