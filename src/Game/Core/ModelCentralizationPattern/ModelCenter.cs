using Tolvane.Core.Wiring;

namespace Tolvane.Core.ModelCentralizationPattern;

/// Like the game's model store, but looked up under a type of its own and never without an answer.
public interface IModelContainer : IService
{
    void AddModel<T>(T? model, string suffixID) where T : class, new();
    void RemoveModel<T>(string suffixID) where T : class, new();
    T Find<T>(string suffixID) where T : class, new();
}

public sealed class ModelCenter : IModelContainer
{
    public Type GetServiceType() => typeof(IModelContainer);

    // Not used by the game itself

    readonly GenericModelContainer _modelContainer = new();
    public void AddModel<T>(T? model, string suffixID) where T : class, new() => _modelContainer.AddModel(model, suffixID);
    public void RemoveModel<T>(string suffixID) where T : class, new() => _modelContainer.RemoveModel<T>(suffixID);

    /// A missing model is made and kept.
    public T Find<T>(string suffixID) where T : class, new()
    {
        if (_modelContainer.Find<T>(suffixID) is { } known) return known;
        var model = new T();
        AddModel(model, suffixID);
        return model;
    }
}
