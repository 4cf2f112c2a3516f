using Tolvane.Menus;

namespace Tolvane.Stages;

public interface IQuicklootService
{
    QuickLootModel GetModel(string stageId);
}

/// One model for each stage, shared by the play panel and the map.
public sealed class QuickLootService : SceneService<IQuicklootService>, IQuicklootService
{
    readonly Dictionary<string, QuickLootModel> _models = [];
    readonly QuickLootModelFactory _modelFactory = new();

    public QuickLootModel GetModel(string stageId) =>
        _models.TryGetValue(stageId, out var model) ? model : _models[stageId] = _modelFactory.Create(stageId);
}
