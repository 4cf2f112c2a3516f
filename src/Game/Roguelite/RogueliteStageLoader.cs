using Tolvane.Engine;

namespace Tolvane.Roguelite;

/// Builds a run's stage from parts.
public sealed class RogueliteStageLoader : Component;
