using Tolvane.Engine;

namespace Tolvane.Core;

/// Uses short-lived objects over and over instead of making new ones. The one that has rested longest is next.
public class Pool : Component
{
    /// What new ones are copied from.
    public SceneNode? _originalObject;

    readonly Queue<PooledObject> _available = [];
    readonly List<PooledObject> _inUse = [];

    public int InUse => _inUse.Count;

    public virtual void SetOriginalObject(SceneNode template) => _originalObject = template;

    /// As it was left, which is switched off: whoever asks places it and switches it on.
    public PooledObject GetObject()
    {
        if (!_available.TryDequeue(out var next))
        {
            next = _originalObject!.Copy(Node).Get<PooledObject>();
            next.SetPool(this);
        }
        _inUse.Add(next);
        return next;
    }

    /// Taking one back twice would hand it out to two at once.
    public void Release(PooledObject pooled)
    {
        if (!_inUse.Remove(pooled)) return;
        pooled.Clean();
        _available.Enqueue(pooled);
    }
}

/// Something that a pool hands out and takes back.
public class PooledObject : Component
{
    Pool? _pool;

    public Action<PooledObject>? OnClean;

    public void SetPool(Pool pool) => _pool = pool;

    public void Clean() => OnClean?.Invoke(this);

    public virtual void Release()
    {
        if (_pool.Alive()) _pool.Release(this);
    }
}
