using Tolvane.Engine;

namespace Tolvane.Menus;

/// Whether a tap turns the brawler to enemies and runs up to them.
public static class AutoaimSetting
{
    const string SETTING_KEY = "auto aim enabled";

    sealed class Listeners
    {
        public Action<bool>? OnChange;
    }

    public static event Action<bool> OnAutoaimSettingChanged
    {
        add => App.Current.State<Listeners>().OnChange += value;
        remove => App.Current.State<Listeners>().OnChange -= value;
    }

    public static bool IsEnabled() => App.Current.Preferences.GetInt(SETTING_KEY, 1) == 1;

    public static void SaveAutoaimSetting(bool isEnabled)
    {
        App.Current.Preferences.SetInt(SETTING_KEY, isEnabled ? 1 : 0);
        App.Current.State<Listeners>().OnChange?.Invoke(isEnabled);
    }
}
