using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Fight.Combat;
using Tolvane.Fight.Enemies;

namespace Tolvane.Fight.Stages.Props;

/// <summary>Makes a cocoon hatch or explode when a character walks into this trigger. It works only once.</summary>
public sealed class PupaDetonator : Component
{
    public Pupa? pupa;
    public List<string> hitTags = [];
    public bool hitsAirborne;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!pupa.Exists())
        {
            App.Log.Warning("No pupa assigned");
            return;
        }
        if (!pupa.Enabled || !hitTags.Contains(other.Node.Tag) || other.FindOwner<Character>() is not { } character) return;
        if (!hitsAirborne && character.movement.isAirborne) return;
        pupa.Activate();
        Node.Destroy();
    }
}
