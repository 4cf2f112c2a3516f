namespace Tolvane.Engine;

/// The components that are found by their type alone, one of each. A slot empties when its component is destroyed.
public sealed class Singles
{
    readonly Dictionary<Type, Component> slots = [];

    internal void Set(Type type, Component component) => slots[type] = component;

    internal Component? Get(Type type) => slots.TryGetValue(type, out var component) && !component.IsDestroyed ? component : null;

    internal void Forget(Component component)
    {
        if (slots.Count == 0) return;
        foreach (var (type, holder) in slots)
            if (holder == component) slots.Remove(type);
    }
}
