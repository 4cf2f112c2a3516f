using Tolvane.Fight.Brawlers;

namespace Tolvane.Content.Fight.Brawlers;

/// <summary>Decides which touch controller a new brawler gets. Only a developer scene uses the controller for gestures.</summary>
sealed class ControlScheme
{
    public bool UsesGestures;

    /// <summary>Builds a controller that does not control its brawler yet. It starts when the brawler enters the battle.</summary>
    public PlayerController BuildController(Player player, PlayerAction action, PlayerMovement movement)
    {
        var controller = UsesGestures ? new PlayerController() : new NewPlayerController();
        controller.player = player;
        controller.playerAction = action;
        controller.playerMovement = movement;
        controller.hasControl = false;
        return controller;
    }
}
