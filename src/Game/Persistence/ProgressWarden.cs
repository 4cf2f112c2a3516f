using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Storage;
using Tolvane.Menus;

namespace Tolvane.Persistence;

/// Tells the player once when progress cannot be kept or was damaged, as soon as there is a screen to read it on.
public sealed class ProgressWarden : Component
{
    const float ReadingSeconds = 5;

    readonly Queue<StorageTrouble> untold = [];

    protected override void Awake()
    {
        if (!BecomePersistentSingle<ProgressWarden>()) return;
        App.DataFolder.Troubled += untold.Enqueue;
        // What came up while the game was starting was told to nobody.
        _ = App.Preferences;
        if (App.DataFolder.Trouble != StorageTrouble.None) untold.Enqueue(App.DataFolder.Trouble);
    }

    protected override void OnDestroy() => App.DataFolder.Troubled -= untold.Enqueue;

    protected override void Update()
    {
        if (untold.Count == 0 || Notif.instance == null || LoadingScreen.IsVisible) return;
        if (App.Scenes.Active.Name == GlobalConstants.SCENE_NAME_INITIALIZATION) return;
        var trouble = untold.Dequeue();
        while (untold.TryPeek(out var next) && next == trouble) untold.Dequeue();
        Notif.Show(LocalizationTermConstants.GetLocalized(trouble switch
        {
            StorageTrouble.InUse => "SAVE_IN_USE",
            StorageTrouble.Damaged => "SAVE_DAMAGED",
            _ => "CANNOT_SAVE",
        }), ReadingSeconds);
    }
}
