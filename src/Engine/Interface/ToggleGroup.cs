namespace Tolvane.Engine.Interface;

/// At most one of its toggles is on: tabs, sections, sorts.
public sealed class ToggleGroup : Component
{
    /// Whether the chosen one can be switched off by a tap.
    public bool allowsNone;

    readonly List<Toggle> toggles = [];

    public Toggle? Chosen => toggles.Find(static toggle => toggle.IsOn);

    internal void Add(Toggle toggle)
    {
        if (!toggles.Contains(toggle)) toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal void SwitchOffOthers(Toggle chosen, bool reports)
    {
        for (var i = 0; i < toggles.Count; i++)
            if (toggles[i] != chosen) toggles[i].SwitchOff(reports);
    }
}
