using Tolvane.Combat;

namespace Tolvane.Content.Brawlers;

/// The stats of one brawler that do not belong to its kit.
public sealed record BrawlerBuild(string Figure, Character.CharacterName Name)
{
    /// In world units a second: the pace that its running legs were drawn for.
    public float Speed { get; init; } = 3.6f;

    /// Length of each step of the basic combo, in frames at 30 a second.
    public int[] StepFrames { get; init; } = [6, 7, 8, 8, 14];

    /// How strong its basic blows are, and how much farther they reach.
    public float Power { get; init; } = 1;
    public float Reach { get; init; }

    /// Its share of the usual hit points.
    public float Health { get; init; } = 1;

    /// How far above the feet its charge bar and armour badge hang.
    public float BarHeight { get; init; } = 2.1f;

    /// The player turns, steers or fires during the burst, and is shown the gesture for it.
    public bool HasBurstPrompt { get; init; } = true;
}
