namespace Tolvane.Fight.Brawlers.Autoplay.Pathfinding;

/// <summary>A cell of a path grid; Y grows downwards.</summary>
public readonly record struct Point(int X, int Y);
