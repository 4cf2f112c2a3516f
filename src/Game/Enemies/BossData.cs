using Tolvane.Engine;
using Tolvane.Engine.Sound;

namespace Tolvane.Enemies;

/// How a boss is presented when it enters. Its portrait is its own figure.
public sealed class BossData : Asset
{
    public SoundClip? bossAudio;
    public string bossName = "";
}
