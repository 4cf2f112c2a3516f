using Tolvane.Core;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Services;
using Tolvane.Tutorial;

namespace Tolvane.Stages.Screens;

/// The pause panel and the count back into the fight, which hold the battle as this component.
public sealed class PauseButton : Component
{
    const int RevivalCount = 3;

    public SceneNode quitButton = null!;
    public SceneNode pauseMenu = null!;
    public SceneNode countDownPanel = null!;
    public Text countDownTxt = null!;
    public ClipVolumeData? countDownTick;

    /// The holder while an ad, or whoever else sends the signals, wants the battle to wait.
    readonly object signalled = new();

    public static PauseButton? instance => App.Current.Single<PauseButton>();

    static BattlePause Holders => BattlePause.Current;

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
        Subscribe<ResumeGameSignal>(_ => Holders.LetGo(signalled));
        Subscribe<AdCloseSignal>(_ => Holders.LetGo(signalled));
    }

    protected override void OnDestroy()
    {
        App.Interface.BackPressed -= OnBack;
        Holders.LetGo(this);
        Holders.LetGo(signalled);
    }

    /// No fight runs on without the focus, also not one that was held when the window lost it.
    protected override void Update()
    {
        if (!App.Input.HasFocus && !BattlePause.IsOn && !GameOverMenu.isPanelShown && !IsLineWaiting) Pause();
    }

    /// A spoken line already holds the fight until it is tapped away, and the panel would only come after it.
    public static bool IsLineWaiting => DialogueBox.instance is { IsVisible: true, isClickable: true };

    public void Pause()
    {
        if (!Holders.Hold(this)) return;
        StopRoutines(CountDown);
        countDownPanel.IsActive = false;
        pauseMenu.IsActive = true;
    }

    /// Without the panel, until a `ResumeGameSignal`.
    public void LitePause() => Holders.Hold(signalled);

    /// Closes the panel.
    public void Resume()
    {
        pauseMenu.IsActive = false;
        Holders.LetGo(this);
    }

    /// The key that opens the panel also closes it. It does nothing while something else holds the battle.
    void OnBack()
    {
        if (BackButtonListener.IsAwaited || BackButtonListener.IsKeyIgnored) return;
        if (pauseMenu.IsActive) Resume();
        else if ((!BattlePause.IsOn || countDownPanel.IsActive) && !GameOverMenu.isPanelShown) Pause();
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
        Holders.Hold(this);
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
        Holders.LetGo(this);
    }

    // Not used by the game itself

    public static bool isPaused => BattlePause.IsOn;

    public static event Action OnPause
    {
        add => Holders.OnPause += value;
        remove => Holders.OnPause -= value;
    }

    public static event Action OnResume
    {
        add => Holders.OnResume += value;
        remove => Holders.OnResume -= value;
    }
}
