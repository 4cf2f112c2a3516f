using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Persistence;

namespace Tolvane.Menus;

/// The quality of drawing, from 0 to 4: frame rate, resolution of figures and backdrops, shadows.
/// Damage numbers, sparks and off-screen markers need more than 1.
public sealed class QualitySettingsScreen : Component
{
    public const string key = "QUALITY_SETTING";
    public const int defaultQualityIndex = 3;

    sealed class State : IOutlivesRestart
    {
        public int Index = defaultQualityIndex;
    }

    readonly record struct Level(string Term, int FrameRate, int MipmapLimit, bool HasFineShadows = false);

    static readonly Level[] Levels =
    [
        new("QUALITY_VERY_LOW", 30, 3),
        new("QUALITY_LOW", 30, 2),
        new("QUALITY_MEDIUM", 30, 1),
        new("QUALITY_HIGH", 60, 0),
        new("QUALITY_BEST", 60, 0, HasFineShadows: true),
    ];

    public Text qualityText = null!;

    public static int qualityIndex
    {
        get => App.Current.State<State>().Index;
        set
        {
            var index = Math.Clamp(value, 0, Levels.Length - 1);
            var screen = App.Current.Screen;
            App.Current.State<State>().Index = index;
            screen.FrameRate = Levels[index].FrameRate;
            screen.MipmapLimit = Levels[index].MipmapLimit;
            screen.HasFineShadows = Levels[index].HasFineShadows;
        }
    }

    public static int GetQualitySetting() => PlayerPrefs.GetInt(key, defaultQualityIndex);
    public static void SaveQualitySetting(int index) => PlayerPrefs.SetInt(key, index);

    protected override void Start()
    {
        Init();
        App.Log.Info($"Current Quality set to: {qualityIndex}");
    }

    public void Init()
    {
        if (!PlayerPrefs.HasKey(key)) SetDefaultQuality();
        DisplaySelectedQuality();
    }

    public void SetDefaultQuality()
    {
        App.Log.Info("Setting quality to default...");
        Select(defaultQualityIndex);
    }

    public void SelectNext() => Select(qualityIndex + 1);
    public void SelectPrev() => Select(qualityIndex - 1);
    public void DisplaySelectedQuality() => qualityText.Term = Levels[qualityIndex].Term;
    public void ApplyQualityChanges() => App.Current.Log.Info($"Quality set to: {qualityIndex}");

    void Select(int index)
    {
        qualityIndex = index;
        SaveQualitySetting(qualityIndex);
        DisplaySelectedQuality();
    }
}
