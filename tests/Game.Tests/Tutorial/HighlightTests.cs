using System.Numerics;
using Tolvane.Content.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Modes;
using Tolvane.Persistence;
using Tolvane.Progression;
using Tolvane.Progression.BrawlerScreen;
using Tolvane.Progression.Pets;
using Tolvane.Stages;
using Tolvane.Tutorial;
using Tolvane.UI.PlayScreen;
using static Tolvane.Menus.OverworldMenu;

namespace Tolvane.Tests.Tutorial;

public sealed class HighlightTests
{
    /// Each chain begins on the play panel. A step is a highlight, and what a tap on its copy must have done.
    static readonly Dictionary<string, Func<IEnumerable<(UIInstantiator, Func<bool>)>>> Chains = new()
    {
        ["pet loadout"] = static () =>
        [
            (new NavButtonInstantiator { navButtonType = NavButtonInstantiator.NavButtonType.BRAWLERS },
                static () => Screen == OverworldScreen.BRAWLERS),
            (new CharacterButtonInstantiator { index = 4 }, static () => Profile.selectedCharacterIndex == 4),
            (new PetTabButtonInstantiator(), static () => Profile.view.petTabViewPresenter.petSlots[0].Node.IsActiveInTree),
            (new PetSlotButtonInstantiator { _slotIndex = 1 }, static () => Find<PetListViewPresenter>().rootObject.IsActive),
            (new PetEquipListButtonInstantiator { _slotIndex = 2 },
                static () => DataManager.LoadBrawlerPets(Profile.selectedCharacterData.data.id).GetPetId(1) == 2),
        ],
        ["quick select"] = static () =>
        [
            (new CharacterSelectButtonUIInstantiator(), static () => CharacterQuickSelectMenu.instance!.panel.IsActive),
            (new BrawlerQuickSelectButtonInstantiator { _buttonIndex = 1 },
                static () => GameManager.instance!.GetSelectedCharacterData()!.figure == "divuz"),
            (new DifficultyButtonUIInstantiator(), static () => Located.Stages.GetSelectedDifficulty("1-1") == 0),
            (new QuickLootButtonUIInstantiator(), static () => RewardPreviewScreen.GetInstance()!.window.IsActive),
            (new QuickLootConfirmArrowInstantiator(), static () => RewardMenu.instance!.isVisible),
        ],
        ["map"] = static () =>
        [
            (new ButtonInstantiator { _originalButton = Find<PlayModeViewPresenter>().mapButton },
                static () => Find<MapController>()._rootCanvas.Enabled),
            (new MapStageButtonInstantiator { _mapController = Find<MapController>(), _stageIndex = 1 },
                static () => PlayButtonModel.Shared.SelectedStageId == "1-2"),
            (new PlayButtonUIInstantiator(), static () => GameManager.GetSelectedStageInfo()?.id == "1-2"),
        ],
        ["events"] = static () =>
        [
            (new ButtonInstantiator { _originalButton = PlayMenu.GetInstance()!.eventButton.Node.FindDownwards<Button>()! },
                static () => Lists.activeChapterMenu != null),
            (new ChapterButtonInstantiator(), static () => Lists.stageButtonsMenu != null),
            (new StageButtonUIInstantiator(), static () => Lists.selectedStageinfo?.id == "e1-1"),
        ],
        ["buffet"] = static () =>
        [
            (new ButtonInstantiator { _originalButton = PlayMenu.GetInstance()!.ravevBuffetButton.Node.FindDownwards<Button>()! },
                static () => RavevBuffetScreen.instance != null),
            (new RavevBuffetMenuButtonUIInstantiator(), static () => RavevBuffetScreen.instance!._menuBorder._stageSelectUI.isVisible),
            (new RavevBuffetStageButtonUIInstantiator(), static () => Find<RavevBuffetPlayScreen>()._slot.Node.IsActiveInTree),
        ],
        ["dispatch"] = static () =>
        [
            (new ButtonInstantiator { _originalButton = PlayMenu.GetInstance()!.dispatchButton.Node.FindDownwards<Button>()! },
                static () => DispatchMenu.instance!._dispatchButtonMenu.Node.IsActiveInTree),
            (new DispatchSendBannerButtonInstantiator(), static () => DispatchCharacterMenu.instance!.panel.IsActive),
            (new DispatchCharacterButtonInstantiator { index = 1 }, static () => DispatchMenu.instance!.mySelectedCharacter?.figure == "divuz"),
        ],
        ["vending"] = static () =>
        [
            (new NavButtonInstantiator { navButtonType = NavButtonInstantiator.NavButtonType.SHOP },
                static () => Screen == OverworldScreen.TOKEN_SHOP),
            (new FreeVendoButtonUIInstantiator(),
                static () => ShopMenu.instance!.entries[0].itemStock is var stock && stock.availablePurchase == stock.maxPurchase - 1),
        ],
    };

    public static TheoryData<string> Names => [.. Chains.Keys];

    static OverworldScreen Screen => OverworldMenu.instance!.selectedMenu;
    static CharacterProfile Profile => CharacterScreenMenu.instance!.characterProfile;
    static StageScreenMenu Lists => StageScreenMenu.instance!;
    static T Find<T>() where T : class => App.Current.Find<T>()!;

    [Theory]
    [MemberData(nameof(Names))]
    public void A_copy_lies_on_its_control_above_the_overlay_and_a_tap_on_it_presses_the_control_once(string chain)
    {
        using var t = Open(out var overlay);
        foreach (var (highlight, isDone) in Chains[chain]())
        {
            var taps = 0;
            highlight.targetUIType = TargetUIType.DYNAMIC_UIs;
            highlight.optionalParent = overlay;
            highlight.buttonFunctions = () => taps++;
            t.App.Add(new SceneNode("highlight").With(highlight));
            highlight.Activate();
            t.Seconds(0.5);

            var copy = Assert.Single(overlay.Children.Skip(1));
            Assert.Equal(0, Vector2.Distance(Newcomer.Middle(highlight.targetObject!), Newcomer.Middle(copy)), 1.0);
            t.Touch(Newcomer.Middle(copy.FindDownwards<Button>()!.Node));
            highlight.DestroyInstance();
            t.Seconds(1);
            Assert.True(taps == 1 && isDone(), $"{highlight.GetType().Name}, {taps} taps");
        }
    }

    [Fact]
    public void A_static_highlight_comes_by_itself_whatever_its_conditions_and_can_drop_the_controls_action()
    {
        using var t = Open(out var overlay);
        var menu = OverworldMenu.instance!;
        var arrow = new TutorialArrowPointer { screenOffset = new(0, 10) };
        var highlight = new UIInstantiator
        {
            targetObject = menu.playButton.Node,
            targetObject_LandScape = menu.petsButton.Node,
            delay = 0.5f,
            clearEvents = true,
            optionalParent = overlay,
            optionalArrow = arrow,
            conditions = [new() { variable = new(GlobalConstants.PET_TUTORIAL, "never") }],
        };
        DataManager.SaveOrientation(ScreenOrientation.LandscapeRight);
        t.App.Add(new SceneNode("highlight").With(highlight).Holding(Ui.Box("arrow", 20, 20).With(arrow).Hidden()));
        t.Seconds(0.55);
        Assert.Null(highlight.instance);
        t.Seconds(0.15);

        var copy = highlight.instance!;
        Assert.Equal(menu.petsButton.Node.Name, copy.Name);
        Assert.Equal(copy.ToWorld(copy.Rect!.Max).Y + 10, arrow.Node.WorldPosition.Y, 0.5);
        t.Touch(Newcomer.Middle(copy));
        Assert.Equal(OverworldScreen.PLAY_PANEL, Screen);
    }

    [Fact]
    public void Children_are_copied_with_a_tap_of_their_own()
    {
        using var t = Open(out var overlay);
        var taps = 0;
        OverworldMenu.instance!.ShowDailyQuest();
        t.Seconds(0.5);
        var copy = new DailyQuestCopyEvent { eventCopy = true, onTapped = () => taps++ };
        t.App.Add(Ui.Page("copies").With(copy));
        t.Frames(2);
        copy.Node.FindDownwards<Button>(includeInactive: true)!.Click();
        Assert.Equal((1, copy.targetObject!.Children.Count), (taps, copy.Node.Children.Count));
    }

    static Play Open(out SceneNode overlay)
    {
        var t = Play.Scene(GlobalConstants.SCENE_NAME_OVERWORLD, isReady: static () => OverworldMenu.instance != null && !LoadingScreen.IsVisible,
            save: PreparedSave.All);
        overlay = t.App.Add(Ui.Page("overlay", CanvasLayer.Toasts, Ui.Shade()));
        t.Seconds(0.6);
        return t;
    }
}
