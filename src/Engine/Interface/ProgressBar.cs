namespace Tolvane.Engine.Interface;

/// <summary>A progress bar with its numbers, such as "3/10".</summary>
public sealed class ProgressBar : Component
{
    public Image fill = null!;
    public Text count = null!;

    public void Set(long held, long needed)
    {
        fill.Fill = needed > 0 ? (float)held / needed : 1;
        count.Content = $"{held}/{needed}";
    }
}
