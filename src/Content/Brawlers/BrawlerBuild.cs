using Tolvane.Combat;

namespace Tolvane.Content.Brawlers;

/// The stats of one brawler that do not belong to its kit.
public sealed record BrawlerBuild(string Figure, Character.CharacterName Name)
{
    /// In world units a second: the pace that its running legs were drawn for.
    public float Speed { get; init; } = 3.6f;

    public StringBlow[] String { get; init; } = BasicString.Teyan;

    /// How much farther its other blows reach than usual.
    public float Reach { get; init; }

    /// Its share of the usual hit points.
    public float Health { get; init; } = 1;

    /// How far above the feet its charge bar and armour badge hang.
    public float BarHeight { get; init; } = 2.1f;

    /// The player turns, steers or fires during the burst, and is shown the gesture for it.
    public bool HasBurstPrompt { get; init; } = true;
}
