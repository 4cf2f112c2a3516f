namespace Tolvane.Brawlers.Autoplay.Pathfinding;

/// The eight ways out of a node. Ways across lead two cells on, slanting ones a cell to the side and a cell up or down.
public enum Directions { RIGHT, LEFT, TOP, BOTTOM, BOT_LEFT, BOT_RIGHT, TOP_LEFT, TOP_RIGHT }
