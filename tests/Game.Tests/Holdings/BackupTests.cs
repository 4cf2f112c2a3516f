using Tolvane.Content.Holdings;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Persistence;
using Tolvane.Persistence.Accounts;
using Tolvane.Persistence.Cloud;
using Tolvane.Progression;
using Tolvane.Progression.Pets;
using Tolvane.Tests.Framework;

namespace Tolvane.Tests.Holdings;

/// What goes to the cloud: single changes through the autosave queue, and whole kinds of progress.
public sealed class BackupTests
{
    static IEnumerable<string> Keys => AutoSave.instance!.queue.Select(static item => item.Key);

    [Fact]
    public void Changes_are_queued_once_and_only_for_a_signed_in_player_who_wants_it()
    {
        using var holder = new Holder();
        Inventory.Instance.AddGem(1);
        AutoSave.isEnabled = true;
        holder.Restart();
        Assert.Empty(Keys);

        GlobalAuthenticator.instance!.FirebaseUser = new("me");
        Inventory.Instance.AddGem(1);
        CharacterManager.instance.characters[0].CapUp();
        Inventory.Instance.AddGem(1);
        Inventory.Instance.AddItem(Items.Current.MaxOrb, 1, temporary: true);
        AutoSave.SaveStage(new() { chapterNumber = 1, stageNumber = 2 });
        AutoSave.SaveStage(new() { chapterNumber = 1, stageNumber = 2, isEvent = true });
        AutoSave.isEnabled = false;
        AutoSave.SaveMisc();
        Assert.Equal(["inventory0", "characters0", "story stages0-1", "event stages0-1"], Keys);
    }

    [Fact]
    public void Achievements_wait_for_the_overworld()
    {
        using var holder = new Holder();
        GlobalAuthenticator.instance!.FirebaseUser = new("me");
        AutoSave.isEnabled = true;
        AutoSave.SaveAchievement(140);
        var item = Assert.Single(AutoSave.instance!.queue);
        Assert.False(item.IsReady);
        holder.Game.Open(GlobalConstants.SCENE_NAME_OVERWORLD).Until(() => item.IsReady, 3);
    }

    [Fact]
    public void Exports_walk_the_live_managers()
    {
        using var holder = new Holder(save: PreparedSave.Mid);
        var given = CatSystem.instance.cats[^2];
        given.initiallyUnlocked = true;
        given.level = 4;
        Assert.Equal([(1, 4), (0, 0)], DataManager.GetAllPetData()![^2..].Select(static pet => (pet.unlocked, pet.level)));
        Assert.Equal(Inventory.Instance.coinsX, DataManager.GetAllItemData()[1].count);

        var first = DataManager.GetChapterExportData(0, isEvent: false);
        Assert.Equal((1, true, 15), (first.chapter, first.unlocked, first.stagesSavedData!.Sum(static stage => stage.CountAllStars())));
        var missing = DataManager.GetChapterExportData(50, isEvent: false);
        Assert.Equal((50, false, null), (missing.chapter, missing.unlocked, missing.stagesSavedData));
        Assert.Empty(DataManager.GetChapterExportData(50, 3));

        DataManager.DeleteAllCharacterData();
        Assert.Empty(DataManager.GetAllCharactersData());
    }

    [Fact]
    public void Exports_without_managers_are_empty()
    {
        using var game = new RunningGame(save: PreparedSave.Mid);
        Assert.Null(DataManager.GetAllPetData());
        Assert.Empty(DataManager.GetAllCharactersData());
        Assert.Empty(DataManager.GetAllItemData());
        Assert.Empty(DataManager.GetChapterExportData(0, 3));
        Assert.Equal([(0, false), (0, false), (0, false)],
            DataManager.GetAllPetEquipSlots().Select(static slot => (slot.petIndex, slot.slotUnlocked)));
    }
}
