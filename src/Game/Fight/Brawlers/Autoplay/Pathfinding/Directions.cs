namespace Tolvane.Fight.Brawlers.Autoplay.Pathfinding;

/// <summary>
/// The eight directions from a node to its neighbours. A straight neighbour is two cells away. A diagonal neighbour is one cell to the side and one
/// cell up or down.
/// </summary>
public enum Directions { RIGHT, LEFT, TOP, BOTTOM, BOT_LEFT, BOT_RIGHT, TOP_LEFT, TOP_RIGHT }
