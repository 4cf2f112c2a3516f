namespace Tolvane.Engine.Sound;

/// The kind of a sound. It decides its volume category, its priority when voices run out,
/// and whether repeats may differ in pitch.
public enum SoundGroup { Hit, Boom, Special, Move, Element, Voice, Reward, Alarm, Menu, Ambience, Music }
