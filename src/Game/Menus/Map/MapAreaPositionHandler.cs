using System.Numerics;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages;

namespace Tolvane.Menus;

/// The map's header: it names the area that is under the view.
public sealed class MapAreaPositionHandler : Component
{
    /// The height in the view at which the area is read off.
    const float ReadingHeight = 450;

    public SceneNode _content = null!;
    public MapController _mapController = null!;
    public Text _areaNumber = null!, _areaName = null!, _starsCount = null!;
    public ScrollArea _scrollRect = null!;

    List<string> _activeAreaIds = [];
    int _currentIndex = -1;

    /// With the index among the active areas.
    public event Action<int>? onIndexSelected;

    protected override void Start()
    {
        _activeAreaIds = Located.Areas.GetActiveAreasId();
        _scrollRect.AddListener(OnValueChange);
        OnValueChange(default);
    }

    public void OnValueChange(Vector2 value)
    {
        var index = GetNodeContentIndex(_content.Rect!.AnchoredPosition.Y);
        if (index == _currentIndex) return;
        SelectAreaIndex(index);
        _currentIndex = index;
        App.Log.Info($"center: {index}");
    }

    public int GetNodeContentIndex(float y)
    {
        var blocks = _mapController.nodeContents;
        var index = 0;
        while (index + 1 < blocks.Length && blocks[index + 1].Node.Rect!.AnchoredPosition.Y <= ReadingHeight - y) index++;
        return index;
    }

    public void SelectAreaIndex(int index)
    {
        onIndexSelected.Raise(this, index);
        var area = Located.Areas.GetAreaConfig(_activeAreaIds[index]);
        _areaName.Term = area.areaName;
        _areaNumber.SetTerm("AREA_FORMAT", area.areaNumber);
        SetStars(area);
    }

    public void SetStars(AreaConfig area) => _starsCount.Content = AreaRewardModelFactory.GetStarCountText(area);
}
