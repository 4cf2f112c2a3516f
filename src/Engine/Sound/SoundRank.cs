namespace Tolvane.Engine.Sound;

/// Priority when voices run out: lower ranks are dropped first. Usual leaves it to the sound's group.
public enum SoundRank { Usual, Other, Pickup, Boss, HitOnPlayer, HitByPlayer }
