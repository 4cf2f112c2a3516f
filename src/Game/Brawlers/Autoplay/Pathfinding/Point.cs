namespace Tolvane.Brawlers.Autoplay.Pathfinding;

/// A cell of a path grid; Y grows downwards.
public readonly record struct Point(int X, int Y);
