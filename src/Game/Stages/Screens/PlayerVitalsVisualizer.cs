using System.Globalization;
using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Stages.Screens;

/// Shows how one brawler of the team is, for the whole battle.
public sealed class PlayerVitalsVisualizer : Component
{
    /// Which of the team, in the order of the choice.
    public int slot;

    /// Who still stands shows at least this much.
    public float minNotEmptyFillVal = 0.05f;
    public FigureImage? imagePortrait;
    public Action<float>? showHp, showStamina;
    public Text? txtHPBar, staminaText, levelText, nameText;
    public Icon? typeImage;

    public Player? player { get; private set; }

    protected override void Start()
    {
        if (PlayerCharacterContainer.instance?.GetPackagePlayer(slot) is { } there) SetBars(there);
        else PlayerCharacterContainer.OnPlayerInstantiated += OnPlayerInstantiated;
        if (player == null) Node.Scale = Vector2.Zero;
    }

    protected override void OnDestroy() => PlayerCharacterContainer.OnPlayerInstantiated -= OnPlayerInstantiated;

    void OnPlayerInstantiated(Player instantiated)
    {
        if (PlayerCharacterContainer.instance?.GetPackagePlayer(slot) == instantiated) SetBars(instantiated);
    }

    public void SetBars(Player shown)
    {
        PlayerCharacterContainer.OnPlayerInstantiated -= OnPlayerInstantiated;
        player = shown;
        Node.Scale = Vector2.One;
        shown.hpVital.OnVitalChange += SetHPBar;
        shown.staminaVital.OnVitalChange += SetStaminaBar;
        if (nameText != null) nameText.Term = shown.data.data.characterName;
        if (levelText != null) levelText.Content = string.Create(CultureInfo.InvariantCulture, $"LV {shown.level}");
        if (typeImage != null) typeImage.name = Combat.WeaknessTriangle.GetSign(shown.element);
        if (imagePortrait != null) imagePortrait.figure = shown.data.figure;
        // One in reserve counts his hit points when he first comes in.
        if (shown.Node.IsActiveInTree) SetHPBar(shown.hpVital.GetRate());
        SetStaminaBar(shown.staminaVital.GetRate());
    }

    public void SetHPBar(float rate)
    {
        showHp?.Invoke(rate > 0 ? MathF.Max(rate, minNotEmptyFillVal) : 0);
        if (txtHPBar == null) return;
        txtHPBar.Content = string.Create(CultureInfo.InvariantCulture, $"{player!.hpVital.current}/{player.hpVital.total}");
    }

    public void SetStaminaBar(float rate)
    {
        showStamina?.Invoke(rate);
        if (staminaText != null) staminaText.Content = player!.staminaVital.currentInt.ToString(CultureInfo.InvariantCulture);
    }
}

/// The one in play stands on top and large, the one in reserve below and small. They change places when the brawlers do.
public sealed class PlayerVitalsManager : Component
{
    public SceneNode[] vitals = [];
    public float swapSpeed = 2;
    public float swapDisplayScale = 0.6f;
    public Vector2 topVitalPosition, bottomVitalPosition;

    protected override void Update()
    {
        var used = PlayerCharacterContainer.instance?.packageUsedIndex ?? 0;
        // Eases out: each step goes a share of the way that is left.
        var share = 1 - MathF.Exp(-swapSpeed * 4 * Time.RealDelta);
        for (var i = 0; i < vitals.Length; i++)
        {
            var (node, isTop) = (vitals[i], i == used);
            if (node.Find<PlayerVitalsVisualizer>()?.player == null) continue;
            node.Rect!.AnchoredPosition = Vector2.Lerp(node.Rect.AnchoredPosition, isTop ? topVitalPosition : bottomVitalPosition, share);
            node.Scale = Vector2.Lerp(node.Scale, new(isTop ? 1 : swapDisplayScale), share);
        }
    }
}
