using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Menus;

namespace Tolvane.Content.Overworld;

/// Keeps the play panel's choice of stage and difficulty, which the mouse and the keys change.
sealed class MapGuide : Component
{
    /// Easy and hard, in this order.
    public SceneNode[] boards = [];
    public Toggle[] tabs = [];
    public Text stars = null!;
    public StateSwitch playButton = null!;
    public bool isHard;

    readonly List<StageCard> cards = [];
    int chosen;
    bool isChosenOpen;

    protected override void Awake() => Show(isHard);

    protected override void Update()
    {
        playButton.State = !isChosenOpen ? PieceState.Locked : PlayCost.CanAfford ? PieceState.Normal : PieceState.TooDear;
        if (IsPressed(Key.Right, Key.D)) Move(1);
        else if (IsPressed(Key.Left, Key.A)) Move(-1);
        else if (IsPressed(Key.Down, Key.S)) tabs[1].IsOn = true;
        else if (IsPressed(Key.Up, Key.W)) tabs[0].IsOn = true;
    }

    public void Show(bool isHard)
    {
        this.isHard = isHard;
        boards[0].IsActive = !isHard;
        boards[1].IsActive = isHard;
        cards.Clear();
        boards[isHard ? 1 : 0].FindAllDownwards(cards);
        stars.Content = $"{cards.Sum(static card => card.Stars)}/{cards.Count * 3}";
        // The next stage to win; once all are won, the first that lacks a star.
        var next = cards.FindIndex(static card => card.IsOpen && card.Stars == 0);
        Mark(next >= 0 ? next : Math.Max(0, cards.FindIndex(static card => card.IsOpen && card.Stars < 3)));
    }

    public void Choose(StageCard card)
    {
        if (card.IsOpen) Mark(cards.IndexOf(card));
        else card.ShowWhatOpensIt();
    }

    public void Play()
    {
        if (isChosenOpen) PlayCost.TryPlay(cards[chosen].stage, cards[chosen].difficulty);
        else cards[chosen].ShowWhatOpensIt();
    }

    /// Keys do nothing while a window covers the panel.
    bool IsPressed(Key arrow, Key letter) => (App.Input.WasPressed(arrow) || App.Input.WasPressed(letter))
        && App.Interface.TakesInput && App.Interface.FindAt(playButton.Node.WorldPosition) == playButton.Node;

    void Move(int step)
    {
        var next = chosen + step;
        if (next < 0 || next >= cards.Count || !cards[next].IsOpen) return;
        Ui.PlaySound("button");
        Mark(next);
    }

    void Mark(int index)
    {
        chosen = index;
        isChosenOpen = cards[index].IsOpen;
        for (var i = 0; i < cards.Count; i++) cards[i].SetChosen(i == index && isChosenOpen);
    }
}
