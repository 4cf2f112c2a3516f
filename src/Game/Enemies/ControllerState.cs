namespace Tolvane.Enemies;

/// What whoever is not steered by the player has in mind. The others around read it to keep out of each other's way.
public enum ControllerState { IDLE, MOVING, ROAMING, ENGAGED }
