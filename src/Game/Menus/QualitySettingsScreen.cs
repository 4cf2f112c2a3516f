using Tolvane.Engine;

namespace Tolvane.Menus;

/// The chosen quality of drawing, from 0 to 4. Damage numbers and sparks need more than 1.
public static class QualitySettingsScreen
{
    sealed class State
    {
        public int Index = 4;
    }

    public static int qualityIndex
    {
        get => App.Current.State<State>().Index;
        set => App.Current.State<State>().Index = Math.Clamp(value, 0, 4);
    }
}
