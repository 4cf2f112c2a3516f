using System.Globalization;
using Tolvane.Engine.Puppets;

namespace Tolvane.Engine.Animation;

/// A transition to another state. All conditions must hold.
public sealed record Change(string To, params When[] When);

/// One state of an animation graph.
public sealed record AnimationState(string Name)
{
    const int MostVariants = 16;

    string[]? variants;

    /// The puppet's clip of that name; the state's own name unless said otherwise.
    public string ClipName
    {
        get;
        init
        {
            field = value;
            variants = null;
        }
    } = Name;

    /// A clip that belongs to no puppet.
    public AnimationClip? Clip { get; init; }

    /// An integer that picks one of several clips when the state begins: 2 is "attack2", and 0 is "attack0" or plain "attack".
    /// Where a puppet has fewer, its last one is played.
    public string? Variant { get; init; }

    /// A number of seconds that places the clip instead of time running on; from 0 to Span if that is given and set.
    public string? Timer { get; init; }
    public string? Span { get; init; }

    public float Speed { get; init; } = 1;

    /// A parameter that the speed is multiplied by.
    public string? SpeedBy { get; init; }

    /// Where it goes on at the clip's end. Without it the clip loops, or its last pose is held.
    public string? Then { get; init; }

    /// Seconds for which the last pose is held before that.
    public float Rest { get; init; }

    /// How often the clip is played before that.
    public int Rounds { get; init; } = 1;

    /// Tried in this order, after the graph's any-state transitions.
    public Change[] Changes { get; init; } = [];

    /// Ignores any-state transitions, and discards triggers that its own transitions do not use.
    public bool IsFirm { get; init; }

    /// Triggers that are used up here without any effect.
    public string[] Ignores { get; init; } = [];

    /// Triggers that wait here for the next state.
    public string[] Keeps { get; init; } = [];

    /// The clip that the state plays, for the puppet's figure if there is one.
    public AnimationClip? FindClip(Figure? figure, int variant = 0)
    {
        if (Clip != null || figure == null) return Clip;
        if (Variant == null) return figure.FindClip(ClipName);
        variants ??= [.. Enumerable.Range(0, MostVariants).Select(i => string.Create(CultureInfo.InvariantCulture, $"{ClipName}{i}"))];
        for (var i = Math.Clamp(variant, 0, MostVariants - 1); i >= 0; i--)
            if (figure.FindClip(variants[i]) is { } found) return found;
        return figure.FindClip(ClipName);
    }

    /// All that it may play, for checks and sheets.
    public IEnumerable<AnimationClip> FindClips(Figure? figure) =>
        Enumerable.Range(0, Variant == null ? 1 : MostVariants).Select(i => FindClip(figure, i)).OfType<AnimationClip>().Distinct();

    internal bool Hears(string trigger)
    {
        foreach (var change in Changes)
            foreach (var condition in change.When)
                if (condition.IsTrigger && condition.Parameter == trigger) return true;
        return false;
    }

    public override string ToString() => Name;
}
