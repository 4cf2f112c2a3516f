namespace Tolvane.Engine.Sound;

/// What a player can set the volume of.
public enum SoundCategory { Music, Effects, Voice, Ambience }
