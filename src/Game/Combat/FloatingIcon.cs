using Tolvane.Combat.Buffs;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;

namespace Tolvane.Combat;

/// A buff's icon, rising over the character that got it. Its clip destroys it.
public sealed class FloatingIcon : Component
{
    public Sprite image = null!;

    Buff? buff;

    public static void ShowIcon(Buff buff, SceneNode parent) => App.Current.Single<FloatingIcons>()?.Add(buff, parent);

    public void Show(Buff shown)
    {
        buff = shown;
        image.picture = shown.icon;
        shown.OnEndEvent += DestroyObject;
    }

    /// Undoes the parent's mirroring.
    protected override void LateUpdate()
    {
        if (Node.Parent is { } above) Node.Scale = new(above.World.M11 < 0 ? -1 : 1, 1);
    }

    protected override void OnDestroy()
    {
        if (buff != null) buff.OnEndEvent -= DestroyObject;
    }

    public void DestroyObject() => Node.Destroy();
}

/// Shows icons one after the other, so that each can be read.
public sealed class FloatingIcons : Component
{
    const float minShowInterval = 0.5f;

    public FloatingIcon floatingIconAsset = null!;

    readonly Queue<(Buff Buff, SceneNode On)> waiting = [];
    double nextShowTime;

    protected override void Awake() => BecomeSingle<FloatingIcons>();

    public void Add(Buff buff, SceneNode on)
    {
        if (buff.icon != null) waiting.Enqueue((buff, on));
    }

    protected override void Update()
    {
        while (Time.Now >= nextShowTime && waiting.TryDequeue(out var next))
        {
            if (!next.Buff.Alive() || !next.On.Alive()) continue;
            nextShowTime = Time.Now + minShowInterval;
            var icon = floatingIconAsset.Copy(next.On);
            icon.Show(next.Buff);
            icon.Node.IsActive = true;
        }
    }
}
