namespace Tolvane.Enemies;

/// The decision state of an enemy or ally. Others read it to share the attack slots.
public enum ControllerState { IDLE, MOVING, ROAMING, ENGAGED }
