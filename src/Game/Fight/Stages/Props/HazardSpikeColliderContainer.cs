using Tolvane.Engine;

namespace Tolvane.Fight.Stages.Props;

/// <summary>Marks the node of a spike's collider.</summary>
public sealed class HazardSpikeColliderContainer : Component;
