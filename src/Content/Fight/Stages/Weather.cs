using Tolvane.Content.Fight.Perks;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Sound;
using Tolvane.Fight.Combat.Buffs;
using Tolvane.Fight.Stages.View;
using Tolvane.Sound;

namespace Tolvane.Content.Fight.Stages;

/// <summary>
/// Builds the rain and its lightning for every battle scene. On a rainy stage, it rains all the time.
/// On other stages, the brawler Voza can start the rain.
/// </summary>
static class Weather
{
    static readonly Color Flash = Color.Parse("#dfe8ff");

    public static SceneNode Build(bool isRaining)
    {
        var drops = new SceneNode("drops")
        {
            IsActive = isRaining,
            Components =
            {
                new AmbianceController(),
                new RainRenderer { SortingLayer = 11 },
                new SoundSource { Clip = App.Current.Sounds["rain-loop"], Loops = true, playsWhenEnabled = true },
                new TaggedAudioSource { volumeRate = 0.6f },
            },
        };
        var rain = new RainAmbiance
        {
            id = GlobalConstants.AMBIANCE_RAIN_ID,
            _particleSystems = [drops],
            playerBuffs = [PerkBuffTemplates.Template(new RainBuff { bonusStaminaRegen = 1, bonusMS = 0.2f }, "rain", "voza-burst", seconds: -1)],
            _targetDuration = isRaining ? Ambiance.Permanent : 0,
            // The lightning is drawn behind the fighters, so that it never hides a hit.
            lightning = Flairs.Underlay(0.6f,
                new((0, Flash.Fade(0.6f)), (0.2f, Flash.Fade(0.1f)), (0.3f, Flash.Fade(0.45f)), (1, Flash.Fade(0)))),
        };
        return new("weather")
        {
            Components = { new AmbianceManager { ambiances = [rain] } },
            Children = { new("rain") { Components = { rain }, Children = { drops } } },
        };
    }
}
