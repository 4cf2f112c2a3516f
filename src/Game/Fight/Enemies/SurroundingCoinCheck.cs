using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Fight.Stages.Props;

namespace Tolvane.Fight.Enemies;

/// <summary>Reports coins that enter its trigger.</summary>
public sealed class SurroundingCoinCheck : Component
{
    public event Action? OnCoinDetectedEvent;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Find<Coin>() != null) OnCoinDetectedEvent?.Invoke();
    }
}
