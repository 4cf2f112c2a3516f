using System.Globalization;
using Tolvane.Core.GameEventSystem;
using Tolvane.Core.Localization;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Progression;

namespace Tolvane.Services;

/// Saves a screenshot of a result to the player's picture folder. The first ones of each day pay gems.
public sealed class ShareManager : Component
{
    public const int DAILY_SHARE_LIMIT = 2;

    /// Until everything in the picture has come to rest.
    const float TimeToPose = 0.5f;

    public int shareRewardAmount = 2;
    public SceneNode shareButton = null!;

    /// Only in the picture, and only out of it.
    public SceneNode shareView = null!;
    public SceneNode[] hidden = [];
    public SceneNode rewardHint = null!;
    public ClipVolumeData? shutter;

    string _shareName = "";
    bool isSharing;

    public void Initialize(string shareName, bool canShare)
    {
        _shareName = shareName;
        shareButton.IsActive = canShare;
        rewardHint.IsActive = canShare && DataManager.GetSharesLeft(DAILY_SHARE_LIMIT) > 0;
    }

    public void ShareView()
    {
        if (isSharing) return;
        isSharing = true;
        StartRoutine(Pose());
    }

    IEnumerator<Wait> Pose()
    {
        EventSystemController.Disable();
        SetPose(true);
        yield return Wait.RealSeconds(TimeToPose);
        var name = string.Create(CultureInfo.InvariantCulture, $"Tolvane {_shareName} {App.Clock.Now:yyyy-MM-dd HH.mm.ss}.png");
        App.Screen.SavePicture(Path.Combine(App.Options.PictureFolder, name), isSaved =>
        {
            // The player may have closed the game's window or left by another way.
            if (Node.Alive()) OnShareCallback(isSaved);
        });
    }

    void SetPose(bool isPosing)
    {
        shareView.IsActive = isPosing;
        shareButton.IsActive = !isPosing;
        foreach (var node in hidden) node.IsActive = !isPosing;
    }

    void OnShareCallback(bool isSaved)
    {
        SetPose(false);
        isSharing = false;
        EventSystemController.Enable();
        if (!isSaved)
        {
            Notif.Show(LocalizationTermConstants.GetLocalized("PICTURE FAILED"), 3);
            return;
        }
        StaticAudioSource.Play(shutter, oneShot: true);
        shareButton.IsActive = false;
        Analytics.OnShareStageComplete(_shareName);
        Notif.Show(LocalizationTermConstants.GetLocalized("PICTURE SAVED"), 3);
        RewardClaim();
    }

    void RewardClaim()
    {
        if (!DataManager.TakeShare(DAILY_SHARE_LIMIT)) return;
        Inventory.Instance.AddGem(shareRewardAmount);
    }
}
