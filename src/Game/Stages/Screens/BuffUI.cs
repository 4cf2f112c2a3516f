using Tolvane.Combat.Buffs;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Stages.Screens;

/// One buff's icon in the buff row.
public sealed class BuffUI : Component
{
    /// `cdImage` fills up as the buff runs out.
    public Image icon = null!, cdImage = null!;

    Buff? _buff;

    public bool HasTime => _buff!.durationInSeconds > 0;

    public void Bind(Buff buff)
    {
        _buff = buff;
        buff.OnEndEvent += OnEnd;
        SetIcon();
        UpdateCooldown();
    }

    void SetIcon()
    {
        icon.picture = _buff!.icon;
        cdImage.picture = _buff.icon;
    }

    protected override void LateUpdate()
    {
        if (_buff.Alive()) UpdateCooldown();
        else Node.Destroy();
    }

    public void UpdateCooldown() => cdImage.Fill = HasTime ? 1 - _buff!.DurationRate : 0;

    void OnEnd() => Node.Destroy();
}
