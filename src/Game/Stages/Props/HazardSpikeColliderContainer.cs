using Tolvane.Engine;

namespace Tolvane.Stages.Props;

/// Marks the node of a spike's collider.
public sealed class HazardSpikeColliderContainer : Component;
