using Tolvane.Engine;

namespace Tolvane.Roguelite;

/// The rooms of a stage that is put together anew for every run.
public sealed class RogueStageLayout : Asset;
