namespace Tolvane.Core.Wiring;

// Not used by the game itself

public interface IProvider<out T>
{
    T Provide();
}

public static class ProviderUtility
{
    public static List<T> Convert<Provider, T>(List<Provider> providers) where Provider : IProvider<T> =>
        [.. providers.Select(static provider => provider.Provide())];
}
