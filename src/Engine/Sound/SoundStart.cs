namespace Tolvane.Engine.Sound;

/// How a voice begins.
readonly record struct SoundStart(
    SoundClip Clip, SoundChannel? Channel, bool IsMain, float Volume, float Side, float Pitch, int Take, double Position);
