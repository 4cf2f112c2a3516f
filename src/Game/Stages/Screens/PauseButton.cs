using Tolvane.Brawlers;
using Tolvane.Core;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Roguelite;
using Tolvane.Services;
using Tolvane.Tutorial;

namespace Tolvane.Stages.Screens;

/// The battle pause. It is a flag that every part of the fight looks at; no clock stands still for it.
public sealed class PauseButton : Component
{
    sealed class State
    {
        public bool IsPaused;
        public Action? OnPause, OnResume;
    }

    const int RevivalCount = 3;

    public SceneNode quitButton = null!;
    public SceneNode pauseMenu = null!;
    public SceneNode countDownPanel = null!;
    public Text countDownTxt = null!;
    public ClipVolumeData? countDownTick;

    public static bool isPaused
    {
        get => App.Current.State<State>().IsPaused;
        set => App.Current.State<State>().IsPaused = value;
    }

    /// Just before the battle stops.
    public static event Action OnPause
    {
        add => App.Current.State<State>().OnPause += value;
        remove => App.Current.State<State>().OnPause -= value;
    }

    /// Just before it goes on.
    public static event Action OnResume
    {
        add => App.Current.State<State>().OnResume += value;
        remove => App.Current.State<State>().OnResume -= value;
    }

    public static PauseButton? instance => App.Current.Single<PauseButton>();

    protected override void Awake()
    {
        BecomeSingle<PauseButton>();
        App.Interface.BackPressed += OnBack;
    }

    protected override void Start()
    {
        quitButton.IsActive = GameManager.GetSelectedStageInfo() is not { isTutorial: true };
        Subscribe<PauseGameSignal>(signal =>
        {
            if (signal.WithPauseUI) Pause();
            else LitePause();
        });
        Subscribe<ResumeGameSignal>(_ => GoOn());
        Subscribe<AdCloseSignal>(_ =>
        {
            if (isPaused) GoOn();
        });
        Subscribe<OnRewardSelectionSignal>(_ => LitePause());
        Subscribe<OnRewardSelectionAcceptSignal>(_ => GoOn());
    }

    /// A battle may be left in the middle of a pause.
    protected override void OnDestroy()
    {
        App.Interface.BackPressed -= OnBack;
        isPaused = false;
    }

    /// Whoever let the battle go on: without the focus or behind an open menu it stands still.
    protected override void Update()
    {
        if (isPaused || GameOverMenu.isPanelShown) return;
        if (!App.Input.HasFocus && !IsLineWaiting) Pause();
        else if (IsMenuOpen) LitePause();
    }

    /// A spoken line already holds the fight until it is tapped away, and the panel would only come after it.
    public static bool IsLineWaiting => DialogueBox.instance is { IsVisible: true, isClickable: true };

    bool IsMenuOpen => pauseMenu.IsActive || PerkSystem.instance is { IsMenuOpen: true };

    public void Pause()
    {
        if (!LitePause()) return;
        StopRoutines(CountDown);
        countDownPanel.IsActive = false;
        pauseMenu.IsActive = true;
    }

    /// Without the panel. Refused once the fight is over, so that no victory is ever frozen.
    public bool LitePause()
    {
        if (BaseStage.IsFightOver) return false;
        App.State<State>().OnPause?.Invoke();
        isPaused = true;
        return true;
    }

    /// Closes the panel. The battle goes on unless another menu is open, or it is lost.
    public void Resume()
    {
        pauseMenu.IsActive = false;
        GoOn();
    }

    /// What held the battle is over. A menu that is still open keeps it, and so does the count.
    public void GoOn()
    {
        if (IsMenuOpen || countDownPanel.IsActive || BaseStage.IsLost) return;
        App.State<State>().OnResume?.Invoke();
        isPaused = false;
        VirtualJoyStickUI.Instance?.OnPause();
    }

    /// The key that opens the panel also closes it. It does nothing while something else holds the battle.
    void OnBack()
    {
        if (BackButtonListener.IsAwaited || BackButtonListener.IsKeyIgnored) return;
        if (pauseMenu.IsActive) Resume();
        else if ((!isPaused || countDownPanel.IsActive) && !GameOverMenu.isPanelShown) Pause();
    }

    public void OnRevivePauseCountdown()
    {
        StopRoutines(CountDown);
        StartRoutine(CountDown());
    }

    IEnumerator<Wait> CountDown()
    {
        countDownPanel.IsActive = true;
        pauseMenu.IsActive = false;
        isPaused = true;
        VirtualJoyStickUI.Instance?.OnPause();
        for (var count = RevivalCount; count > 0; count--)
        {
            // Off and on again, so that each number pops up.
            countDownPanel.IsActive = false;
            countDownPanel.IsActive = true;
            countDownTxt.Content = count.ToString(System.Globalization.CultureInfo.InvariantCulture);
            StaticAudioSource.Play(countDownTick, oneShot: true);
            yield return Wait.RealSeconds(1);
        }
        countDownPanel.IsActive = false;
        GoOn();
    }
}
