using Tolvane.Combat;
using Tolvane.DevTools;
using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Stages.Screens;

namespace Tolvane.Brawlers.Autoplay;

/// How well the machine plays in this game.
public sealed class AutoplayLevel
{
    public float Skill = 0.5f;
}

/// Plays a brawler without the player's hands. Any touch takes over, and it goes on a moment after the last finger has left.
public sealed partial class AutoplayController : Component
{
    public const string KEY = "AUTOPLAY_TOGGLE";

    const float TimeToStart = 0.5f, TimeToGoOn = 0.25f;

    /// The share of its hit points at which the brawler looks for something that heals.
    public float getHealHpBelow = 0.7f;

    /// From 0 to 1: how often it sees a blow coming and uses what else it can do.
    public float skill => App.State<AutoplayLevel>().Skill;

    /// A touch has taken over; again in each frame of it.
    public event Action? OnPause;
    public event Action? OnResume;

    AutoplayObjectives objectives = null!;
    AutoplayMoves moves = null!;
    Player player = null!;
    float resumeTimer = -1;

    /// The switch.
    public bool isEnabled { get; private set; }

    /// Somebody else has the brawler: an entrance, a flash, a dialogue.
    public bool isPaused { get; private set; }
    public bool isRunning { get; private set; }

    PlayerAction Action => player.playerAction;
    PlayerMovement Movement => player.playerMovement;

    protected override void Awake()
    {
        player = Get<Player>();
        (objectives, moves) = (new(player), new(player, this));
        Get<PlayerController>().OnHasControlChange += OnControlChange;
        Action.OnBeingHitCallback += GotoRestart;
        Action.OnDownCallback += PauseAutoplay;
        Action.OnJumpAttack += PauseAutoplay;
        Movement.OnObstacleCollided += OnCollided;
    }

    /// Read each time: the switch may have been turned while another brawler was in play.
    protected override void OnEnable()
    {
        if (SpeedRunStageController.instance == null) isEnabled = App.Preferences.GetInt(KEY) == 1;
        isPaused = !Get<PlayerController>().hasControl;
        PauseButton.OnPause += PauseAutoplay;
    }

    protected override void OnDisable()
    {
        PauseButton.OnPause -= PauseAutoplay;
        PauseAutoplay();
    }

    void OnControlChange(bool hasControl)
    {
        isPaused = !hasControl;
        if (!hasControl) PauseAutoplay();
    }

    public void SetEnable(bool isEnabled)
    {
        this.isEnabled = isEnabled;
        if (isEnabled) TryResume(TimeToStart);
        else PauseAutoplay();
    }

    /// Never later than was planned before.
    public void TryResume(float delay)
    {
        if (resumeTimer < 0 || delay < resumeTimer) resumeTimer = delay;
    }

    public void PauseAutoplay()
    {
        if (!isRunning) return;
        isRunning = false;
        way.Clear();
        Movement.EndTargetMovementDestination();
        if (Movement.movementState != MovementState.IDLE && !Movement.isAirborne && Movement.CanMove()) Movement.Idle();
    }

    public void ResumeAutoplay()
    {
        if (isRunning) return;
        isRunning = true;
        Begin();
        OnResume?.Invoke();
    }

    protected override void Update()
    {
        if (!isEnabled || PauseButton.isPaused) return;
        if (IsTouched())
        {
            PauseAutoplay();
            OnPause?.Invoke();
            return;
        }
        if (isPaused) return;
        moves.Consider(objectives.Enemies);
        if (isRunning) Play();
        else CountDown();
    }

    void CountDown()
    {
        TryResume(TimeToGoOn);
        resumeTimer -= Time.Delta;
        if (resumeTimer > 0) return;
        resumeTimer = -1;
        ResumeAutoplay();
    }

    bool IsTouched()
    {
        var fingers = App.Input.Fingers;
        for (var i = 0; i < fingers.Count; i++)
            if (fingers[i].IsDown) return true;
        return false;
    }

    /// Whoever is struck thinks again.
    public void GotoRestart() => isLookingAgain = true;

    /// What can be broken or pushed is struck out of the way.
    void OnCollided(Contact contact)
    {
        if (!isRunning || way.Count == 0 || !Action.CanAttack()) return;
        var layer = contact.Other.Node.Layer;
        if (layer == Core.Layers.ObstacleMovable || layer == Core.Layers.Breakable) Attack();
    }
}
