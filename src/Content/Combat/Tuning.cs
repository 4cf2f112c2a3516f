using Tolvane.Core;

namespace Tolvane.Content.Combat;

/// How the game takes the player's hands and shows the fight, the same in every battle.
static class Tuning
{
    public static GlobalSettings Build() => new()
    {
        _autoWalkHitValues = new() { Name = "auto walk", rightFacingOffset = 1.4f, attackHitSize = new(2, 1.2f) },
        _zoomLevels = [new(1, 2.4f), new(2, 2.6f), new(3, 2.8f), new(4, 3), new(5, 3.3f)],
        _uprightZoomLevels = [new(1, 4), new(2, 4.3f), new(3, 4.6f), new(4, 5), new(5, 5.5f)],
    };
}
