using Tolvane.Combat;
using Tolvane.Engine;

namespace Tolvane.Enemies;

/// What an enemy is doing.
public class EnemyAction : CharacterAction;

public readonly record struct OnEnableShieldGeneratorSignal(SceneNode? shieldGen);

public readonly record struct OnDisableShieldGeneratorSignal;
