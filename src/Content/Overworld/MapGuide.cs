using System.Globalization;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Overworld;

/// Leads over the map: one board of stages for each difficulty, and a mark that keys move and Enter follows.
sealed class MapGuide : Component
{
    static readonly Key[] Back = [Key.Left, Key.A], On = [Key.Right, Key.D], Easier = [Key.Up, Key.W], Harder = [Key.Down, Key.S];

    /// Easy and hard, in this order.
    public SceneNode[] boards = [];
    public Toggle[] tabs = [];
    public Text? stars;
    public bool isHard;

    readonly List<StageCard> cards = [];
    int marked;

    protected override void Awake() => Show(isHard);

    public void Show(bool isHard)
    {
        this.isHard = isHard;
        boards[0].IsActive = !isHard;
        boards[1].IsActive = isHard;
        cards.Clear();
        boards[isHard ? 1 : 0].FindAllDownwards(cards);
        var earned = cards.Sum(static card => card.Stars);
        stars!.Content = string.Create(CultureInfo.InvariantCulture, $"{earned} / {cards.Count * 3}");
        // What comes next; once everything is won, the first one that could be won better.
        marked = cards.FindIndex(static card => card.isOpen && card.Stars == 0);
        if (marked < 0) marked = Math.Max(0, cards.FindIndex(static card => card.isOpen && card.Stars < 3));
        Mark();
    }

    protected override void Update()
    {
        if (App.Interface.IsTyping) return;
        if (IsPressed(On)) Move(1);
        else if (IsPressed(Back)) Move(-1);
        else if (IsPressed(Harder)) tabs[1].IsOn = true;
        else if (IsPressed(Easier)) tabs[0].IsOn = true;
    }

    bool IsPressed(Key[] keys)
    {
        foreach (var key in keys)
            if (App.Input.WasPressed(key)) return true;
        return false;
    }

    void Move(int step)
    {
        var next = marked + step;
        if (next < 0 || next >= cards.Count || !cards[next].isOpen) return;
        marked = next;
        Mark();
    }

    void Mark()
    {
        for (var i = 0; i < cards.Count; i++) cards[i].mark!.IsActive = i == marked && cards[i].isOpen;
    }
}
