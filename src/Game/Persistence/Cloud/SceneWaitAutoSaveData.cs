namespace Tolvane.Persistence.Cloud;

/// A change that is held back until the overworld has loaded, so that a battle sends nothing for every knock-out.
public sealed record SceneWaitAutoSaveData(string Document, string Key, string Entry) : AutoSaveData(Document, Key, Entry)
{
    bool isReleased;

    public override bool IsReady => isReleased;

    public void Release() => isReleased = true;
}
