using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Settings;
using Tolvane.Engine.Sound;

namespace Tolvane.Content.Scenes;

/// What any scene has of a place: its drawing on both sides of the fighters, and its song.
static class Scenery
{
    public static SceneNode Back(string setting, bool seesFights = true) => new("back")
    {
        Components = { new SettingRenderer { setting = setting, seesFights = seesFights, SortingLayer = -10 } },
    };

    public static SceneNode Front(string setting, bool seesFights = true) => new("front")
    {
        Components = { new SettingRenderer { setting = setting, seesFights = seesFights, isInFront = true, SortingLayer = 10 } },
    };

    public static SceneNode Music(string song) => new("music")
    {
        Components =
        {
            new SoundSource { Clip = App.Current.Sounds[song], Loops = true, playsWhenEnabled = true },
            new TaggedAudioSource { audioType = AudioType.BGM },
        },
    };
}
