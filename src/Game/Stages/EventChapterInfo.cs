using Tolvane.Persistence;

namespace Tolvane.Stages;

/// A chapter that is there for some time only. Nothing has to be won before it.
public sealed class EventChapterInfo : ChapterInfo
{
    public EventChapterInfo() => isEvent = true;

    public override void LoadStagesData() => LoadRecords(_ => isEvent);

    public override void LoadChapterInfo()
    {
        base.LoadChapterInfo();
        unlocked = true;
        if (remoteDurationKey.Length == 0) return;
        RemoteConfigManager.GetValue(remoteDurationKey, out string end);
        bannerData.eventEnd = end;
    }
}
