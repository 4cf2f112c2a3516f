using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Services;

/// One advertiser of the town. Its screens are built when they are shown, so that no start waits for their drawings.
public sealed class PracticeAd(Func<SceneNode> poster, Func<SceneNode> banner) : Asset
{
    /// With a `PracticeAdPoster` on its root.
    public SceneNode BuildPoster() => poster();

    /// With a `PracticeAdBanner` on its root.
    public SceneNode BuildBanner() => banner();
}

/// Puts the practice ads on the screen, taking the advertisers in turn.
public sealed class PracticeAds : Component
{
    public PracticeAd[] ads = [];

    int turn;

    public static PracticeAds Instance => App.Current.Single<PracticeAds>()!;

    protected override void Awake()
    {
        // Not by the game's dice: a seed gives the same fights with and without ads.
        if (BecomePersistentSingle<PracticeAds>()) turn = App.Clock.Now.Minute;
    }

    public PracticeAd Next() => ads[turn++ % ads.Length];

    public void ShowPoster(PracticeAd ad, Action onClosed)
    {
        var poster = ad.BuildPoster();
        Node.Children.Add(poster);
        poster.Get<PracticeAdPoster>().Open(onClosed);
    }

    /// It stays until its node is destroyed.
    public SceneNode ShowBanner(PracticeAd ad, Action<PracticeAd> onClick)
    {
        var banner = ad.BuildBanner();
        Node.Children.Add(banner);
        banner.Get<PracticeAdBanner>().button.AddListener(() => onClick(ad));
        return banner;
    }
}

/// A strip at the bottom of the screen. All screens move up to make room for it.
public sealed class PracticeAdBanner : Component
{
    public Button button = null!;

    protected override void OnEnable() => App.Screen.BannerHeight += button.Node.Rect!.SizeDelta.Y;
    protected override void OnDisable() => App.Screen.BannerHeight -= button.Node.Rect!.SizeDelta.Y;
}
