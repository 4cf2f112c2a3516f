namespace Tolvane.Core;

/// An observable value. Its callback runs on every write, changed or not.
public sealed class Reactive<T>
{
    T value = default!;

    public Action<T>? OnValueChange { get; set; }

    public T Value
    {
        get => value;
        set
        {
            this.value = value;
            OnValueChange?.Invoke(value);
        }
    }

    public static implicit operator T(Reactive<T> reactive) => reactive.value;
}
