using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Sound;

namespace Tolvane.Enemies;

/// How a boss is presented when it enters.
public sealed class BossData : Asset
{
    public Picture? bossAvatar;
    public SoundClip? bossAudio;
    public string bossName = "";
}
