using Tolvane.Engine;

namespace Tolvane.Core;

/// The categories whose volumes the player sets.
public enum AudioType { BGM, SFX, VO, SYSTEM }

/// What a clip asks for when it fades a category.
public sealed class FadeOptionData : Asset
{
    public AudioType audioType;
    public float duration = 1;
}

/// Fades every source of one category out or in.
public sealed class AudioFadeOther : Component
{
    public static void StartFade(bool fadeOut, float duration, AudioType affectedType) { }
}
