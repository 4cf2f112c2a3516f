using System.Globalization;

namespace Tolvane.Engine.Interface;

/// <summary>Shows a number, which counts up or down to a new value instead of jumping to it.</summary>
public sealed class CountingText : Component
{
    public string format = "0";
    public float seconds = 0.6f;

    Text text = null!;
    double from, to, shown = double.NaN;
    float age;

    public double Value => to;

    protected internal override void Awake()
    {
        text = Get<Text>();
        Show(to);
    }

    public void Set(double value)
    {
        from = value;
        to = value;
        age = seconds;
        if (IsAwake) Show(value);
    }

    public void CountTo(double value)
    {
        from = double.IsNaN(shown) ? to : shown;
        to = value;
        age = 0;
    }

    protected internal override void Update()
    {
        if (age >= seconds) return;
        age += App.Time.RealDelta;
        var share = Math.Min(1, age / seconds);
        Show(share >= 1 ? to : Math.Round(from + (to - from) * (1 - Math.Pow(1 - share, 3))));
    }

    void Show(double value)
    {
        if (value == shown) return;
        shown = value;
        text.Content = value.ToString(format, CultureInfo.InvariantCulture);
    }
}
