namespace Tolvane.Core;

/// An observable value. Its callback runs on every write, changed or not.
public sealed class Reactive<T>
{
    public Action<T>? OnValueChange { get; set; }
    public T Value { get; set => Observed.Set(ref field, value, OnValueChange); } = default!;

    public static implicit operator T(Reactive<T> reactive) => reactive.Value;
}

/// For a property that tells of every write, changed or not.
static class Observed
{
    public static void Set<T>(ref T store, T value, Action<T>? onChange)
    {
        store = value;
        onChange?.Invoke(value);
    }

    public static void Set<T>(ref T store, T value, Action? onChange)
    {
        store = value;
        onChange?.Invoke();
    }
}
