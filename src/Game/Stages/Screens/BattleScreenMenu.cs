using Tolvane.Brawlers;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Persistence;

namespace Tolvane.Stages.Screens;

/// Lays out the battle's controls: one hand steers, the other strikes, and the player says which.
public sealed class BattleScreenMenu : Component
{
    sealed class State
    {
        public bool IsBurstUnlock = true;
        public Action? OnSettingMoveHandChange;
    }

    /// Placed from the lower right corner; on the other side they are mirrored.
    public SceneNode[] skillControls = [];

    /// Placed from the lower left corner, for the hand that moves the brawler.
    public SceneNode[] movementControls = [];
    public SceneNode? burstFlash;
    public FigureImage? burstFlashAvatar;

    public static BattleScreenMenu? instance => App.Current.Single<BattleScreenMenu>();

    /// Combos fill the bar, and the button is there, only while this is set. A tutorial gives it later.
    public static bool isBurstUnlock
    {
        get => App.Current.State<State>().IsBurstUnlock;
        set => App.Current.State<State>().IsBurstUnlock = value;
    }

    public static event Action OnSettingMoveHandChange
    {
        add => App.Current.State<State>().OnSettingMoveHandChange += value;
        remove => App.Current.State<State>().OnSettingMoveHandChange -= value;
    }

    protected override void Awake() => BecomeSingle<BattleScreenMenu>();

    /// The hand that does not steer strikes.
    protected override void Start() => Align(isRight: DataManager.GetOrientation() == ScreenOrientation.LandscapeRight
        || DataManager.GetMovementHand() != SettingsScreen.MovementHand.RIGHT);

    public void SetSkillAlignLeft() => Align(isRight: false);
    public void SetSkillAlignRight() => Align(isRight: true);

    void Align(bool isRight)
    {
        foreach (var control in skillControls) Pin(control, isRight);
        foreach (var control in movementControls) Pin(control, !isRight);
        App.State<State>().OnSettingMoveHandChange?.Invoke();
    }

    static void Pin(SceneNode control, bool isRight)
    {
        var rect = control.Rect!;
        rect.Anchor = new(isRight ? 1 : 0, 0);
        var distance = MathF.Abs(rect.AnchoredPosition.X);
        rect.AnchoredPosition = rect.AnchoredPosition with { X = isRight ? -distance : distance };
    }

    public void SetBurstFlash()
    {
        if (burstFlash == null || PlayerCharacterContainer.currentPlayer is not { } player) return;
        if (burstFlashAvatar != null) burstFlashAvatar.figure = player.data.figure;
        burstFlash.IsActive = false;
        burstFlash.IsActive = true;
    }
}
