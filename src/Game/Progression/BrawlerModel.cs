using System.Globalization;
using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Engine.Drawing;
using Tolvane.Persistence;

namespace Tolvane.Progression;

/// What all screens show of one brawler. Level and lock raise their callbacks at every set, changed or not.
public sealed class BrawlerModel : IUniqueAddress
{
    public Action<int>? onBrawlerLevelChange { get; set; }
    public Action<bool>? onLockChange { get; set; }

    public int id { get; set; }
    public string brawlerName { get; set; } = "";

    /// The figure that its portrait is cut from.
    public string brawlerIcon { get; set; } = "";
    public WeaknessTriangle.Element element { get; set; }
    public Picture? orbIcon { get; set; }
    public Picture? mainBg { get; set; }
    public bool isTrial { get; set; }

    public int brawlerLevel { get; set => Observed.Set(ref field, value, onBrawlerLevelChange); }
    public bool isLocked { get; set => Observed.Set(ref field, value, onLockChange); }

    public string GetId() => id.ToString(CultureInfo.InvariantCulture);
}
