namespace Tolvane.Engine.Sound;

/// Who gives way when too much sounds at once: lower ranks first. Usual leaves it to the sound's group.
public enum SoundRank { Usual, Other, Pickup, Boss, HitOnPlayer, HitByPlayer }
