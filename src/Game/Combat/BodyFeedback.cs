using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Puppets;

namespace Tolvane.Combat;

/// Lets a blow be seen on the body: it flashes white and trembles while time holds its breath. After a sudden step of its
/// owner the body catches up within a few frames, so that nobody seems to jump.
public sealed class BodyFeedback : Component
{
    const int FlashFrames = 3, CatchUpFrames = 3;
    const float TrembleSeconds = 0.1f, TrembleWidth = 0.03f, SuddenStep = 0.12f, Reach = 0.9f;

    public Character character = null!;

    PuppetRenderer body = null!;
    Vector2 lastPlace, lag;
    float tremble, lastRate;
    int flash;

    protected override void Awake() => body = Get<PuppetRenderer>();

    protected override void Start()
    {
        lastRate = character.hpVital.GetRate();
        character.hpVital.OnVitalChange += OnHpChange;
    }

    void OnHpChange(float rate)
    {
        if (rate < lastRate) OnHit();
        lastRate = rate;
    }

    protected override void OnEnable()
    {
        lastPlace = character.Node.WorldPosition;
        lag = default;
        (tremble, flash) = (0, 0);
        // Somebody may have left the field in the middle of a flash.
        body.Condition &= ~Condition.Hit;
    }

    void OnHit()
    {
        flash = FlashFrames;
        tremble = TrembleSeconds;
        body.Condition |= Condition.Hit;
    }

    protected override void LateUpdate()
    {
        if (flash > 0 && --flash == 0) body.Condition &= ~Condition.Hit;
        var place = character.Node.WorldPosition;
        var step = place - lastPlace;
        lastPlace = place;
        if (step.Length() is > SuddenStep and < Reach) lag -= step;
        lag *= 1 - 1f / CatchUpFrames;
        if (lag.LengthSquared() < 1e-5f) lag = default;
        // In real time: it is the moment without time that it belongs to.
        tremble = MathF.Max(0, tremble - Time.RealDelta);
        var shake = tremble > 0 ? (Time.Frame / 2 % 2 * 2 - 1) * TrembleWidth * tremble / TrembleSeconds : 0;
        Node.Position = new(lag.X * (character.isFlipped ? -1 : 1) + shake, lag.Y);
    }
}
