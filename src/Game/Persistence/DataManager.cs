using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Tutorial;

namespace Tolvane.Persistence;

/// The game's local store: every kind of progress is read, written and deleted here, under keys that must never change.
/// Account, settings and variables stand in this file, the others beside it.
public static partial class DataManager
{
    public const string CHARACTER_DATA_KEY = "CHARACTERS";
    public const string TEAM_CHARACTER_KEY = "TEAM";
    public const string MOVE_KEY = "MOVE";
    public const string PETS_KEY = "PETS";
    public const string QUEST_KEY = "QUEST";
    public const string ACHIEVEMENT_KEY = "ACHIEVEMENT";
    public const string VARIABLE_KEY = "VARIABLE";
    public const string DISPATCH_KEY = "DISPATCH";
    public const string PREMIUM_SHOP_KEY = "PREMIUM_SHOP";
    public const string STAGE_KEY = "STAGE";
    public const string ROGUELITE = "ROGUELITE_STAGE";
    public const string INVENTORY_KEY = "INVENTORY";
    public const string RAVEV_BUFFET_KEY = "RAVEV_BUFFET";
    public const string ENERGY_KEY = "ENERGY";
    public const string TICKET_KEY = "TICKET";
    public const string QUICKLOOT_KEY = "QUICKLOOT";
    public const string ADS_KEY = "ADS";
    public const string REVIVE_KEY = "REVIVE";
    public const string SHARE_KEY = "SHARE";
    public const string STREAK_KEY = "STREAK";
    public const string SETTINGS_KEY = "SETTINGS";
    public const string DAILY_LOGIN_KEY = "DAILY_LOGIN";
    public const string USER_ID_KEY = "LOCAL_USER";
    public const string DATE_PREFIX_KEY = "DATE_";

    static DateTime Now => App.Current.Clock.Now;

    /// Everything but the record files.
    public static void DeleteAllData() => PlayerPrefs.DeleteAll();

    public static void SaveLocalUserId(string id) => PlayerPrefs.SetString(USER_ID_KEY, id);
    public static string GetLocalUserId() => PlayerPrefs.GetString(USER_ID_KEY);
    public static void DeleteLocalUserId() => PlayerPrefs.DeleteKey(USER_ID_KEY);

    public static void SaveVariable(Variable variable) => Stored.SaveRecord(VARIABLE_KEY + variable.name, variable);
    public static Variable GetVariable(Variable variable) => Stored.LoadRecord(VARIABLE_KEY + variable.name, variable);
    public static void DeleteVariables(Variable variable) => PlayerPrefs.DeleteKey(VARIABLE_KEY + variable.name);

    public static void SaveAudioVolume(AudioType audioType, float volume) => PlayerPrefs.SetFloat(SETTINGS_KEY + audioType, volume);
    public static float GetAudioVolume(AudioType audioType) => PlayerPrefs.GetFloat(SETTINGS_KEY + audioType, 1);

    public static void SaveMovementHand(SettingsScreen.MovementHand skillAlignment) => PlayerPrefs.SetInt(SETTINGS_KEY + "MOVEMENT_HAND", (int)skillAlignment);
    public static SettingsScreen.MovementHand GetMovementHand() => (SettingsScreen.MovementHand)PlayerPrefs.GetInt(SETTINGS_KEY + "MOVEMENT_HAND");

    public static void SaveOrientation(ScreenOrientation orientation)
    {
        App.Current.Log.Info($"Saving Screen Orientation: {orientation}");
        PlayerPrefs.SetString(SETTINGS_KEY + "SCREEN_ORIENTATION", orientation.ToString());
    }

    public static ScreenOrientation GetOrientation() =>
        Enum.TryParse<ScreenOrientation>(PlayerPrefs.GetString(SETTINGS_KEY + "SCREEN_ORIENTATION"), out var orientation) && Enum.IsDefined(orientation)
            ? orientation
            : ScreenOrientation.Portrait;

    public static void SaveZoomLevel(int zoomLevel) => PlayerPrefs.SetInt(SETTINGS_KEY + "ZOOM_LEVEL", zoomLevel);
    public static int GetZoomLevel() => PlayerPrefs.GetInt(SETTINGS_KEY + "ZOOM_LEVEL", 4);

    public static void SaveGlobalCharacterLoadout(int characterIndex) => PlayerPrefs.SetInt(STAGE_KEY + "GLOBAL_CHARACTER", characterIndex);
    public static int GetGlobalCharacterLoadOut() => Math.Max(0, PlayerPrefs.GetInt(STAGE_KEY + "GLOBAL_CHARACTER"));
}
