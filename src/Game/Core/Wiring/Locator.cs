using Tolvane.Engine;

namespace Tolvane.Core.Wiring;

/// What the locator keeps. It is looked up by the type it names, normally an interface.
public interface IService
{
    Type GetServiceType();
}

public interface ILocator : IService
{
    T? GetService<T>() where T : class;
    bool SetService(IService service);
}

/// Where screens find their collaborators without knowing who they are.
public static class Locator
{
    public static ILocator Default => App.Current.State<LocatorImpl>();
}

public sealed class LocatorImpl : ILocator
{
    readonly Dictionary<Type, IService> _services = [];

    /// A service whose scene is gone counts as missing.
    public T? GetService<T>() where T : class
    {
        if (_services.TryGetValue(typeof(T), out var service) && service.Alive()) return (T)service;
        App.Current.Log.Warning($"Service {typeof(T).FullName} not found.");
        return null;
    }

    public bool SetService(IService service)
    {
        _services[service.GetServiceType()] = service;
        return true;
    }

    public Type GetServiceType() => typeof(ILocator);
}
