using Tolvane.Engine;

namespace Tolvane.Brawlers;

/// Marks taps and swipes in the world. The templates remove their own copies. Keys leave no marks.
public sealed class GestureResponseController : Component
{
    public TapResponse tapGestureResponse = null!, attackGestureResponse = null!;
    public SwipeResponse swipeGestureResponse = null!;

    public static GestureResponseController? instance => App.Current.Single<GestureResponseController>();

    protected override void Awake() => BecomeSingle<GestureResponseController>();

    public static void CreateTouchEffect(TouchRecord record)
    {
        if (instance is { } marks && !record.IsFromKeys) marks.tapGestureResponse.Copy(marks.Node).Show(record);
    }

    public static void CreateAttackEffect(TouchRecord record)
    {
        if (instance is { } marks && !record.IsFromKeys) marks.attackGestureResponse.Copy(marks.Node).Show(record);
    }

    public static void CreateSwipe(TouchRecord record)
    {
        if (instance is { } marks && !record.IsFromKeys) marks.swipeGestureResponse.Copy(marks.Node).Show(record);
    }
}
