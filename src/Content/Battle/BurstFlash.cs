using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Content.Spectacle;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

/// The cut-in before a burst, while everybody holds still: a tilted band with the brawler's bust and the burst's name.
sealed class BurstFlash : Component
{
    /// A little longer than the hold, so that it leaves as the burst winds up.
    const float Seconds = 0.68f, EntrySeconds = 0.1f, ExitSeconds = 0.1f;
    const float BandHeight = 250, Tilt = 6;

    public CutInBand band = null!;
    public SceneNode bust = null!;
    public Text title = null!;

    float age;

    protected override void OnEnable()
    {
        age = 0;
        if (PlayerCharacterContainer.currentPlayer is not { } player) return;
        band.Colors = player.Find<BurstLook>()?.colors ?? Energies.Chili;
        title.Term = player.data.burstName;
        title.lower = band.Colors.Bright;
        Show();
    }

    protected override void Update()
    {
        age += Time.RealDelta;
        if (age >= Seconds) Node.IsActive = false;
        else Show();
    }

    /// Bust and name rush in from opposite sides, drift on slowly and rush out.
    void Show()
    {
        var toCome = MathF.Max(0, 1 - age / EntrySeconds);
        var gone = MathF.Max(0, 1 - (Seconds - age) / ExitSeconds);
        var width = Node.Rect!.Size.X;
        var shift = width * (gone * gone * 1.2f - toCome * toCome * 0.8f) + 60 * (age / Seconds - 0.5f);
        var isUpright = App.Screen.IsUpright;
        band.Opening = (1 - toCome * toCome) * (1 - gone * gone);
        band.StarX = (isUpright ? 0 : -270) + shift;
        bust.Rect!.AnchoredPosition = new(band.StarX, 0);
        title.Node.Rect!.AnchoredPosition = (isUpright ? new Vector2(0, -BandHeight * 0.72f) : new(290, -10)) - new Vector2(shift, 0);
    }

    public static SceneNode Build(out FigureImage avatar)
    {
        // Cut off at the band's lower edge only: the head breaks out above.
        avatar = new FigureImage
        {
            focus = "head",
            motion = "bust",
            zoom = 2.1f,
            offset = new(0, 95),
            isFramed = true,
            headroom = 400,
            catchesTouches = false,
        };
        var bust = new SceneNode("bust") { Rect = Ui.Sized(900, BandHeight), Components = { avatar } };
        var title = Ui.Shout("Teyan burst", 84).In(Ui.Sized(600, 120));
        var band = new CutInBand();
        var tilted = new SceneNode("band")
        {
            Rect = new() { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), SizeDelta = new(200, BandHeight) },
            Rotation = Tilt,
            Components = { band },
            Children = { bust, title },
        };
        return new("burst flash")
        {
            IsActive = false,
            Rect = UiRect.Fill(),
            Components = { new BurstFlash { band = band, bust = bust, title = title.Get<Text>() } },
            Children = { tilted },
        };
    }
}
