using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Modes;

/// One row of the patrol screen's list.
public sealed class GoldSourceUIComponent : Component
{
    public SceneNode _displayObjectParent = null!;
    public Text _title = null!, _description = null!, _goldRate = null!;

    /// A term.
    public string _hourlyGoldSuffix = "";

    SceneNode? _displayObject;
    IGoldSourceDisplay? _display;

    public void Bind(IGoldSourceDisplay display)
    {
        Unbind();
        _display = display;
        _displayObject = display.displayObject.Copy(_displayObjectParent);
        _title.Content = display.title;
        display.onDescriptionChange += ShowDescription;
        display.onHourlyGoldChange += ShowRate;
        ShowDescription(display.description);
        ShowRate(display.hourlyGold);
    }

    public void Unbind()
    {
        _displayObject?.Destroy();
        _displayObject = null;
        _display?.onDescriptionChange -= ShowDescription;
        _display?.onHourlyGoldChange -= ShowRate;
        _display = null;
    }

    void ShowDescription(string? description) => _description.Content = description ?? "";
    void ShowRate(int gold) => _goldRate.Content = PatrolTexts.Rate(gold, _hourlyGoldSuffix);
}
