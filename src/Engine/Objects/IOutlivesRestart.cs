namespace Tolvane.Engine;

/// <summary>
/// Marks game-wide state, or a component on a persistent root node, that `App.Restart` leaves in place. It must not hold the player's progress.
/// </summary>
public interface IOutlivesRestart;
