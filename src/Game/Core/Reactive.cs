namespace Tolvane.Core;

/// A value that tells when it is written, also when it stays the same.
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
