using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Combat.Buffs;
using Tolvane.Engine;

namespace Tolvane.Stages.View;

/// Weather for a time, with what it does to the brawler in play.
public class Ambiance : Component
{
    const float Permanent = -1;

    public int id;
    public SceneNode[] _particleSystems = [];
    public List<Buff> playerBuffs = [];

    /// -1 never ends, whatever an activation says.
    public float _targetDuration;

    float currentDuration;

    public bool isActive { get; private set; }
    public event Action<Ambiance>? OnActivate, OnDeactivate;

    public virtual void Activate(float duration)
    {
        if (_targetDuration != Permanent) _targetDuration = duration;
        currentDuration = 0;
        OnActivate?.Invoke(this);
        foreach (var particles in _particleSystems) particles.IsActive = true;
        ActivatePlayerBuffs();
        isActive = true;
    }

    public virtual void Deactivate()
    {
        OnDeactivate?.Invoke(this);
        foreach (var particles in _particleSystems) particles.IsActive = false;
        DeactivatePlayerBuffs();
        isActive = false;
    }

    public virtual void ActivatePlayerBuffs()
    {
        if (PlayerCharacterContainer.currentPlayer is not { } player) return;
        foreach (var buff in playerBuffs) BuffService.AddBuff(buff, player);
    }

    public virtual void DeactivatePlayerBuffs()
    {
        if (PlayerCharacterContainer.currentPlayer is not { } player) return;
        foreach (var buff in playerBuffs) BuffService.RemoveBuff(buff.id, player);
    }

    protected override void Update()
    {
        if (!isActive || _targetDuration <= 0) return;
        currentDuration += Time.Delta;
        if (currentDuration >= _targetDuration) Deactivate();
    }
}

/// Rain, with lightning now and then. It is a good thing only for those who live in water.
public sealed class RainAmbiance : Ambiance
{
    public GameFlairValuesContainer? lightning;
    public float initialFlash = 1, minNextFlash = 15, maxNextFlash = 30;

    public override void Activate(float duration)
    {
        StartLightningFlashes();
        base.Activate(duration);
    }

    public override void Deactivate()
    {
        StopLightningFlashes();
        base.Deactivate();
    }

    public override void ActivatePlayerBuffs()
    {
        if (PlayerCharacterContainer.currentPlayer is { data.characterGlobalData.characterName: Character.CharacterName.VOZA }) base.ActivatePlayerBuffs();
    }

    public void StartLightningFlashes()
    {
        StopLightningFlashes();
        StartRoutine(Flashes());
    }

    public void StopLightningFlashes() => StopRoutines(Flashes);

    public void LightningFlash() => GameFlairController.SetFlair(lightning, Node);

    IEnumerator<Wait> Flashes()
    {
        yield return Wait.Seconds(initialFlash);
        while (isActive)
        {
            LightningFlash();
            yield return Wait.Seconds(App.Dice.Between(minNextFlash, maxNextFlash));
        }
    }
}

/// Keeps a weather's drops over what the camera sees, wherever it looks.
public sealed class AmbianceController : Component
{
    public Vector2 offset;

    /// No drop falls where nobody can go.
    public bool isClampedToAreaBounds;

    /// As wide and high as the drops come down.
    public Vector2 _emissionArea;

    protected override void LateUpdate()
    {
        if (StageCamera.Instance is not { } camera) return;
        var place = camera.Camera.Node.WorldPosition + offset;
        if (isClampedToAreaBounds && AreaBounds.GetActiveAreaBounds() is { } area)
            place = area.ClampBoundsToBounds(place, new(-_emissionArea / 2, _emissionArea / 2));
        Node.WorldPosition = place;
    }
}

/// The weather that a stage knows.
public sealed class AmbianceManager : Component
{
    public List<Ambiance> ambiances = [];

    readonly List<Ambiance> activeAmbiances = [];

    public static AmbianceManager? instance => App.Current.Single<AmbianceManager>();

    protected override void Awake() => BecomeSingle<AmbianceManager>();

    public void ActiveAmbiance(int ambianceId, float duration)
    {
        if (ambiances.Find(one => one.id == ambianceId) is not { } ambiance) return;
        ambiance.Activate(duration);
        if (activeAmbiances.Contains(ambiance)) return;
        ambiance.OnDeactivate += OnDeactivate;
        activeAmbiances.Add(ambiance);
    }

    void OnDeactivate(Ambiance ambiance)
    {
        ambiance.OnDeactivate -= OnDeactivate;
        activeAmbiances.Remove(ambiance);
    }

    /// For a brawler that has just come in.
    public void ReapplyPlayerBuffs()
    {
        foreach (var ambiance in activeAmbiances) ambiance.ActivatePlayerBuffs();
    }
}
