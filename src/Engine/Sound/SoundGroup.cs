namespace Tolvane.Engine.Sound;

/// What a sound is about. It decides which volume slider moves it, who gives way when too much sounds at once,
/// and whether repeats may differ in pitch.
public enum SoundGroup { Hit, Boom, Special, Move, Element, Voice, Reward, Alarm, Menu, Ambience, Music }
