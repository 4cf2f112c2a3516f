namespace Tolvane.Brawlers;

/// How often a brawler may use one of its skills before it has to wait. Runs on while a team mate fights.
public sealed class MoveCharges
{
    float storedCooldown;

    public float Cooldown { get; private set; }
    public float RemainingCooldown { get; private set; }
    public int Count { get; private set; } = 1;
    public int Most { get; private set; } = 1;

    public bool IsOnCooldown => RemainingCooldown > 0 && Count <= 0;

    /// 1 right after a use, 0 when nothing is awaited.
    public float Rate => Cooldown > 0 ? Math.Clamp(RemainingCooldown / Cooldown, 0, 1) : 0;

    public void Use(float cooldown)
    {
        var isWaiting = RemainingCooldown > 0;
        Count--;
        storedCooldown = cooldown;
        if (!isWaiting || Count > 0) StartCooldown(cooldown);
    }

    public void StartCooldown(float seconds) => Cooldown = RemainingCooldown = seconds;

    public void Reduce(float seconds) => RemainingCooldown = MathF.Max(0, RemainingCooldown - seconds);

    /// One more at once, and room for it.
    public void AddCharge()
    {
        Count++;
        Most++;
    }

    /// Each cooldown brings one use back; the next one begins until all are there.
    public void Pass(float seconds)
    {
        if (RemainingCooldown > 0) RemainingCooldown -= seconds;
        else if (Count < Most && ++Count < Most) StartCooldown(storedCooldown);
    }
}
