using Tolvane.Engine.Puppets;

namespace Tolvane.Engine.Animation;

/// What an animated object can do, and what leads from one to the other. Made once and shared; the first state is the entry.
public sealed class AnimationGraph : Asset
{
    readonly Dictionary<string, AnimationState> byName = [];
    readonly HashSet<string> triggers = [];

    public AnimationGraph(string name, Change[] anywhere, params AnimationState[] states)
    {
        Name = name;
        Anywhere = anywhere;
        States = states;
        foreach (var state in states)
            if (!byName.TryAdd(state.Name, state)) throw new ArgumentException($"graph '{name}' has two states '{state}'");
        foreach (var change in anywhere) Join("anywhere", change);
        foreach (var state in states)
        {
            if (state.Then != null) Join(state.Name, new(state.Then));
            foreach (var change in state.Changes) Join(state.Name, change);
            triggers.UnionWith(state.Ignores);
        }
    }

    /// Tried first, in this order. A state that already holds is begun anew only by a trigger.
    public Change[] Anywhere { get; }
    public AnimationState[] States { get; }
    public AnimationState Entry => States[0];

    /// Flags that change how a puppet looks, whatever it is doing.
    public (string Flag, Condition Look)[] Signs { get; init; } = [];

    public AnimationState? Find(string name) => byName.GetValueOrDefault(name);

    internal HashSet<string> Triggers => triggers;

    public bool HasTrigger(string name) => triggers.Contains(name);

    /// The same graph with some states exchanged or added: what a fighter or a single move does in its own way.
    public AnimationGraph With(string name, params AnimationState[] own) => With(name, [], own);

    /// Its own changes come before the others.
    public AnimationGraph With(string name, Change[] anywhere, params AnimationState[] own) => new(name, [.. anywhere, .. Anywhere],
        [.. States.Select(state => own.FirstOrDefault(o => o.Name == state.Name) ?? state), .. own.Where(o => Find(o.Name) == null)])
    {
        Signs = Signs,
    };

    void Join(string from, Change change)
    {
        if (Find(change.To) == null) throw new ArgumentException($"graph '{Name}' leads from '{from}' to '{change.To}', which it has not");
        foreach (var condition in change.When)
            if (condition.IsTrigger) triggers.Add(condition.Parameter);
    }
}
