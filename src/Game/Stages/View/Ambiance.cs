using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Combat.Buffs;
using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Stages.View;

/// Timed weather: particles over the view, and buffs for the current brawler.
public class Ambiance : ObservableMonoBehavior
{
    public const float Permanent = -1;

    public int id;
    public SceneNode[] _particleSystems = [];
    public List<Buff> playerBuffs = [];

    /// -1 never ends, whatever an activation says.
    public float _targetDuration;

    float currentDuration;

    public bool isActive { get; private set; }
    public event Action<Ambiance>? OnActivate, OnDeactivate;

    /// Weather whose particles the scene shows from the start is running from the start.
    internal bool StartsActive => Array.Exists(_particleSystems, static particles => particles.IsActive);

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

/// Rain, with lightning now and then. Only Voza gets its buffs.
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
        if (PlayerCharacterContainer.currentPlayer is { data.characterGlobalData.characterName: Character.CharacterName.VOZA })
            base.ActivatePlayerBuffs();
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
        LightningFlash();
        while (isActive)
        {
            yield return Wait.Seconds(App.Dice.Between(minNextFlash, maxNextFlash));
            LightningFlash();
        }
    }
}

/// Keeps a weather emitter over the camera's view.
public sealed class AmbianceController : ObservableMonoBehavior
{
    public Vector2 offset;

    /// Keeps the emitter's box inside the play area.
    public bool isClampedToAreaBounds;

    /// The size of the emitter's box.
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

/// Starts the stage's ambiances by id.
public sealed class AmbianceManager : Component
{
    public List<Ambiance> ambiances = [];

    readonly List<Ambiance> activeAmbiances = [];

    public static AmbianceManager? instance => App.Current.Single<AmbianceManager>();

    protected override void Awake() => BecomeSingle<AmbianceManager>();

    protected override void Start()
    {
        foreach (var ambiance in ambiances)
            if (ambiance.StartsActive) ActiveAmbiance(ambiance.id, ambiance._targetDuration);
    }

    public void ActiveAmbiance(int ambianceId, float duration)
    {
        if (ambiances.Find(one => one.id == ambianceId) is not { } ambiance) return;
        ambiance.Activate(duration);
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
