using Tolvane.Engine;

namespace Tolvane.Services;

/// <summary>
/// What the device allows the game to do. A desktop does not ask for permissions, so everything is allowed except what is in `Denied`.
/// </summary>
public sealed class DevicePermissions : IOutlivesRestart
{
    public HashSet<string> Denied { get; } = [];

    public bool IsGranted(string permission) => !Denied.Contains(permission);
}
