using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus.Widgets;

namespace Tolvane.Progression.BrawlerScreen;

/// The widgets of a brawler's profile, which `CharacterProfile` fills.
public sealed class MainInfoViewPresenter : Component
{
    public Text brawlerNameText = null!;

    /// The name once more, large, behind the portrait.
    public Text brawlerNameBg = null!;
    public Text brawlerLevelText = null!;
    public SceneNode lockedText = null!;
    public SceneNode lockIcon = null!;
    public FigureImage brawlerPortraitImage = null!;
    public Graphic brawlerBgImage = null!;
    public Group tabGroup = null!;
    public GroupedButton statsTabButton = null!;
    public GroupedButton petsTabButton = null!;
    public GroupedButton skillsTabButton = null!;
    public Button prevBrawlerButton = null!;
    public Button nextBrawlerButton = null!;
    public StatsViewPresenter statsViewPresenter = null!;
    public SkillTabViewPresenter skillTabViewPresenter = null!;
    public PetTabViewPresenter petTabViewPresenter = null!;
}

public sealed class StatsViewPresenter : Component
{
    public Button unlockBrawlerButton = null!;
    public Button levelUpBrawlerButton = null!;
    public Button capUpBrawlerButton = null!;

    /// Says that the brawler has reached its own level cap.
    public Text requiredLevelText = null!;
    public Text hpText = null!;
    public Text atkText = null!;
    public Text brawlerTypeText = null!;
    public Image brawlerTypeImage = null!;
}
