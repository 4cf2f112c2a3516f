using Tolvane.Combat.Buffs;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Stages.Screens;

/// The row of what works on the brawler, each with the time it has left.
public sealed class BuffScreen : Component
{
    sealed class State
    {
        public List<Buff> ExistingBuffs = [];
    }

    /// The row, and the template of an entry.
    public SceneNode _rootCanvas = null!;
    public BuffUI buffTemplate = null!;

    public static BuffScreen? instance => App.Current.Single<BuffScreen>();

    protected override void Awake()
    {
        BecomeSingle<BuffScreen>();
        var state = App.State<State>();
        var waiting = state.ExistingBuffs;
        state.ExistingBuffs = [];
        foreach (var buff in waiting)
            if (buff.Alive()) AddDisplay(buff);
    }

    /// One that began before the screen was there waits for it.
    public static void AddBuff(Buff buff)
    {
        if (instance is { } screen) screen.AddDisplay(buff);
        else
        {
            var waiting = App.Current.State<State>().ExistingBuffs;
            waiting.RemoveAll(static one => !one.Alive());
            waiting.Add(buff);
        }
    }

    public void AddDisplay(Buff buff)
    {
        var display = buffTemplate.Copy(_rootCanvas);
        display.Node.IsActive = true;
        display.Bind(buff);
    }
}

/// One entry of the row.
public sealed class BuffUI : Component
{
    /// The second one shows how much of its time is over.
    public Image icon = null!, cdImage = null!;

    Buff? _buff;

    public void Bind(Buff buff)
    {
        _buff = buff;
        buff.OnEndEvent += OnEnd;
        icon.picture = cdImage.picture = buff.icon;
        UpdateCooldown();
    }

    protected override void LateUpdate()
    {
        if (_buff.Alive()) UpdateCooldown();
        else Node.Destroy();
    }

    void UpdateCooldown() => cdImage.Fill = _buff!.durationInSeconds > 0 ? 1 - _buff.DurationRate : 0;

    void OnEnd() => Node.Destroy();
}
