using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Quests;
using Tolvane.Services;

namespace Tolvane.Economy;

/// What story stages and quick loot cost. It refills by the clock up to MAX_ENERGY; gifts may take it higher.
public sealed class EnergyManager : Component
{
    public const int MAX_ENERGY = 20;
    public const int INITIAL_ENERGY = 20;

    /// Seconds for one point.
    public const float regenTime = 900;

    /// When false, spending is ignored.
    public bool usesEnergy = true;

    readonly RegenTimer timer = new();

    /// Raised whenever the answer to "can a stage be paid for?" may have changed.
    public event Action? OnPlayButtonChange;

    public static EnergyManager instance => App.Current.Single<EnergyManager>()!;

    public int energy { get; private set; } = INITIAL_ENERGY;

    /// Seconds to the next point. It means nothing while energy is full.
    public float timerSec => timer.SecondsLeft;

    public bool IsFull => energy >= MAX_ENERGY;

    protected override void Awake()
    {
        if (!BecomePersistentSingle<EnergyManager>()) return;
        App.Input.FocusChanged += OnFocusChanged;
        Reload();
    }

    protected override void OnDestroy() => App.Input.FocusChanged -= OnFocusChanged;

    protected override void Update()
    {
        if (!IsFull && timerSec <= 0) Regenerate();
    }

    /// Takes over what is stored and credits the time since: at the start, and after a restore.
    public void Reload()
    {
        UpdateEnergy(DataManager.GetEnergy());
        SetPlayButton();
        App.Log.Info($"Starting Energy: {energy}");
        if (IsFull) return;
        LoadRegenTimers();
        Regenerate();
        TryStartNotif();
    }

    /// The caller checks the balance first.
    public void ConsumeEnergy(int count)
    {
        if (!usesEnergy) return;
        var wasFull = IsFull;
        energy = Saturating.Subtract(energy, count);
        DataManager.SaveEnergy(energy);
        QuestEvents.Add(DailyQuestManager.QuestEvent.SPEND_ENERGY, count);
        SetPlayButton();
        UpdateMenuDisplay();
        if (wasFull && !IsFull)
        {
            timer.StartAt(App.Clock.Now, regenTime);
            DataManager.SaveEnergyLastRegen(timer.LastRegenTime);
        }
        TryStartNotif();
    }

    public void ConsumeAllEnergy() => ConsumeEnergy(energy);

    public void RecoverEnergy(int regen, bool hasLimit)
    {
        UpdateEnergy(RegenTimer.Refill(energy, regen, MAX_ENERGY, hasLimit));
        if (IsFull) DataManager.DeleteEnergyLastRegen();
        TryStartNotif();
    }

    /// A running clock is left alone. One that stood still because energy was full is loaded.
    public void UpdateEnergy(int newEnergy)
    {
        var wasFull = IsFull;
        energy = newEnergy;
        if (wasFull && !IsFull) LoadRegenTimers();
        UpdateMenuDisplay();
        DataManager.SaveEnergy(energy);
    }

    public void SetPlayButton() => OnPlayButtonChange?.Invoke();
    public void UpdateMenuDisplay() => EnergySystemMenu.instance?.SetEnergyDisplay();

    void OnFocusChanged(bool hasFocus)
    {
        if (hasFocus && !IsFull) LoadRegenTimers();
    }

    void LoadRegenTimers()
    {
        timer.StartAt(DataManager.GetEnergyLastRegen(), regenTime);
        App.Log.Info($"Last Regen {timer.LastRegenTime:s}");
    }

    void Regenerate()
    {
        App.Log.Info($"Elapsed sec: {timer.ElapsedSeconds}, since time: {timer.LastRegenTime:s}");
        var points = timer.CountElapsedPeriods(regenTime);
        if (points == 0) return;
        // The clock moves first: the notification is scheduled from it, and would otherwise fire before energy is full.
        UpdateLastRegenTime(points);
        RecoverEnergy(points, hasLimit: true);
        App.Log.Info($"Recovered Energy: {points} current Energy: {energy}");
        SetPlayButton();
    }

    void UpdateLastRegenTime(int points)
    {
        if (Saturating.Add(energy, points) >= MAX_ENERGY) return;
        timer.Advance(points * (long)regenTime, regenTime);
        DataManager.SaveEnergyLastRegen(timer.LastRegenTime);
    }

    void TryStartNotif()
    {
        if (IsFull)
        {
            NotificationManager.CancelEnergyFull();
            return;
        }
        var seconds = timer.SecondsUntilRefilled(Saturating.Subtract(MAX_ENERGY, energy), regenTime);
        if (seconds > 0) NotificationManager.CreateEnergyFull(seconds);
    }

    // Not used by the game itself

    /// The result of a login to the legacy backend, which sends the energy by itself.
    public void OnLogin(bool success)
    {
        App.Log.Info(success ? "Login succeed, waiting for server energy" : "Login failed, using local energy");
        if (!success) UpdateEnergy(DataManager.GetEnergy());
    }

    /// The counter's re-check button ends here. Energy is counted on the device alone, so there is nothing to ask.
    public void CheckServerEnergy() { }
}
