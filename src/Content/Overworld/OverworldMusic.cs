using Tolvane.Content.Interface;
using Tolvane.Content.Stages;
using Tolvane.Engine;
using Tolvane.Engine.Sound;
using Tolvane.Menus;
using static Tolvane.Menus.OverworldMenu;

namespace Tolvane.Content.Overworld;

/// The menu's waltz, and a lighter tune in the two shops.
sealed class OverworldMusic : Component
{
    const string Waltz = "menu", ShopTune = "shop";

    /// Somebody who only passes through the bar's tabs keeps the song.
    const float SecondsToChange = 0.8f;

    string song = Waltz;
    float waited;

    public static SceneNode Build() => Scenery.Music(Waltz).With(new OverworldMusic());

    protected override void Update()
    {
        var wanted = OverworldMenu.instance?.selectedMenu is OverworldScreen.PREMIUM_SHOP or OverworldScreen.TOKEN_SHOP ? ShopTune : Waltz;
        waited = wanted == song ? 0 : waited + Time.RealDelta;
        if (waited < SecondsToChange) return;
        song = wanted;
        var source = Get<SoundSource>();
        source.Clip = App.Sounds[song];
        source.Play();
    }
}
