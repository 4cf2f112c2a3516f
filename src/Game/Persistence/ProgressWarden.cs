using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Storage;
using Tolvane.Menus;

namespace Tolvane.Persistence;

/// Has the progress backed up after each battle, and tells the player when it cannot be kept or was damaged.
/// A mark stays on the screen for as long as nothing can be saved.
public sealed class ProgressWarden : Component
{
    const float ReadingSeconds = 5;

    public SceneNode mark = null!;

    readonly Queue<StorageTrouble> untold = [];

    protected override void Awake()
    {
        if (!BecomePersistentSingle<ProgressWarden>()) return;
        App.DataFolder.Troubled += Queue;
        App.Scenes.Opened += OnSceneOpened;
        // What came up while the game was starting was told to nobody.
        _ = App.Preferences;
        Queue(App.DataFolder.Trouble);
    }

    protected override void OnDestroy()
    {
        App.DataFolder.Troubled -= Queue;
        App.Scenes.Opened -= OnSceneOpened;
    }

    /// Where nobody may play, a page says so in place of the title.
    void Queue(StorageTrouble trouble)
    {
        if (trouble != StorageTrouble.None && App.DataFolder.MayPlay) untold.Enqueue(trouble);
    }

    /// Every battle ends there, however it went.
    void OnSceneOpened(Scene scene)
    {
        if (scene.Name == GlobalConstants.SCENE_NAME_OVERWORLD) App.DataFolder.KeepBackup();
    }

    protected override void Update()
    {
        mark.IsActive = App.DataFolder.Trouble == StorageTrouble.CannotWrite;
        if (untold.Count == 0 || Notif.instance == null || LoadingScreen.IsVisible) return;
        if (App.Scenes.Active.Name == GlobalConstants.SCENE_NAME_INITIALIZATION) return;
        var trouble = untold.Dequeue();
        while (untold.TryPeek(out var next) && next == trouble) untold.Dequeue();
        Notif.Tell(trouble switch
        {
            StorageTrouble.Damaged => "SAVE_DAMAGED",
            StorageTrouble.Restored => "SAVE_RESTORED",
            _ => "CANNOT_SAVE",
        }, ReadingSeconds);
    }
}
