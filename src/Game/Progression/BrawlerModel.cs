using System.Globalization;
using Tolvane.Combat;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Persistence;

namespace Tolvane.Progression;

/// What all screens show of one brawler. Level and lock raise their callbacks at every set, changed or not.
public sealed class BrawlerModel : IUniqueAddress
{
    public Reactive<int> onBrawlerLevelChange { get; } = new();
    public Reactive<bool> onLockChange { get; } = new();

    public int id { get; set; }
    public string brawlerName { get; set; } = "";

    /// The figure that its portrait is cut from.
    public string brawlerIcon { get; set; } = "";
    public WeaknessTriangle.Element element { get; set; }
    public Picture? orbIcon { get; set; }
    public Picture? mainBg { get; set; }
    public bool isTrial { get; set; }

    public int brawlerLevel { get => onBrawlerLevelChange.Value; set => onBrawlerLevelChange.Value = value; }
    public bool isLocked { get => onLockChange.Value; set => onLockChange.Value = value; }

    public string GetId() => id.ToString(CultureInfo.InvariantCulture);
}
