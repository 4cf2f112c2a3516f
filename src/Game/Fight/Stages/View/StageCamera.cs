using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Fight.Stages.View;

/// <summary>The camera of the battle. `Bounds` is the part of the world that it shows.</summary>
public sealed class StageCamera : Component
{
    public Camera _camera;

    public static StageCamera Instance => App.Current.RequiredSingleton<StageCamera>();
    public Camera Camera => _camera;

    protected override void Awake()
    {
        if (App.Singleton<StageCamera>() == null) BecomeSingleton<StageCamera>();
    }

    public Vector2 HalfSize => new(_camera.HalfHeight * App.Screen.Width / App.Screen.Height, _camera.HalfHeight);
    public (Vector2 Min, Vector2 Max) Bounds => (_camera.Node.WorldPosition - HalfSize, _camera.Node.WorldPosition + HalfSize);
}
