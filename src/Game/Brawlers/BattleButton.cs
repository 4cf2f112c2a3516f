using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages.Screens;

namespace Tolvane.Brawlers;

/// A button of the battle screen. It speaks for whoever is in play, and keeps a press that came a moment too early.
public abstract class BattleButton : Component
{
    public Button customButton = null!;

    float waitingPress;

    /// The one in play.
    public static Player? Player => PlayerCharacterContainer.currentPlayer;

    public bool IsReady { get; private set; }

    /// How much of a wait is left, and how much of what it costs is there: from 0 to 1.
    public virtual float CooldownRate => 0;
    public virtual float FillRate => 1;

    protected override void Awake()
    {
        customButton.Pressed += OnPointerDown;
        customButton.AddListener(OnClick);
    }

    protected virtual void OnPointerDown() { }

    /// Whether it is there at all.
    protected abstract bool IsOffered(Player player);

    /// Whether it could be used if the brawler were free.
    protected abstract bool IsCharged(Player player);

    /// Whether the brawler's state allows it now.
    protected abstract bool IsFree(Player player);

    protected abstract void Execute(Player player);

    /// For the machine that plays by itself.
    public void Press()
    {
        OnPointerDown();
        OnClick();
    }

    public void OnClick()
    {
        if (Player is not { } player || !IsOffered(player) || !IsCharged(player) || PauseButton.isPaused) return;
        if (IsFree(player) && HasControl(player)) Execute(player);
        else waitingPress = GlobalSettings.anticipatedClickTime;
    }

    static bool HasControl(Player player) => player.GetController() is { hasControl: true };

    protected override void Update()
    {
        var player = Player;
        customButton.Node.IsActive = player != null && IsOffered(player);
        IsReady = player != null && IsCharged(player) && !player.action.isDead;
        if (waitingPress <= 0 || player == null || PauseButton.isPaused) return;
        waitingPress -= Time.Delta;
        if (!IsOffered(player) || !IsCharged(player) || !IsFree(player) || !HasControl(player)) return;
        waitingPress = 0;
        Execute(player);
    }
}
