namespace Tolvane.Fight.Enemies;

/// <summary>
/// The decision state of an enemy or ally. Other fighters read it, so that they do not all take the same attack slot beside a target.
/// </summary>
public enum ControllerState { IDLE, MOVING, ROAMING, ENGAGED }
