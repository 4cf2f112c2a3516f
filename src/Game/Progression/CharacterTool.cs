using Tolvane.Engine;

namespace Tolvane.Progression;

/// A developer's handle on one brawler. Nothing is paid.
public sealed class CharacterTool : Component
{
    public CharacterSelectData character = null!;

    public void Lock() => character.Lock();
    public void Unlock() => character.Unlock();
    public void SetLevel(int level) => character.SetLevel(level);
}
