using Tolvane.Engine;

namespace Tolvane.Enemies;

public readonly record struct OnEnableShieldGeneratorSignal(SceneNode? shieldGen);

public readonly record struct OnDisableShieldGeneratorSignal;
