using Tolvane.Engine;
using Tolvane.Engine.Sound;

namespace Tolvane.Fight.Enemies;

/// <summary>The name and the sound that introduce a boss. The portrait is not stored here, because it is drawn from the boss's figure.</summary>
public sealed class BossData : Asset
{
    public SoundClip? bossAudio;
    public string bossName = "";
}
