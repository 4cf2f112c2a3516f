using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Core;

public interface IObservableUpdate
{
    void OnUpdate();
    void ObservableStart();
    SceneNode? ObservableObject { get; }
}

/// Published by a component that wants to be on the update list.
public readonly record struct UpdateAction(IObservableUpdate Update);

/// A component that can be updated from one central list while its node is active.
public abstract class ObservableMonoBehavior : Component, IObservableUpdate
{
    public SceneNode? ObservableObject { get; private set; }

    public virtual void OnUpdate() { }

    public void ObservableStart()
    {
        ObservableObject = Node;
        Publish(new UpdateAction(this));
    }
}

/// Calls everyone on the update list once a frame. Who is destroyed leaves it; a fault ends only its own call.
public sealed class UpdateManager : Component
{
    readonly List<IObservableUpdate> updateCollection = [];

    public bool IsInitialized { get; private set; }
    public int numberOfUpdates => updateCollection.Count;

    protected override void Awake() => BecomePersistentSingle<UpdateManager>();

    protected override void Start()
    {
        InitializeManager();
        App.Screen.IsFull = DataManager.IsFullScreen();
    }

    public void InitializeManager()
    {
        Subscribe<UpdateAction>(UpdateCollection);
        IsInitialized = true;
    }

    public void UpdateCollection(UpdateAction action)
    {
        if (!updateCollection.Contains(action.Update)) updateCollection.Add(action.Update);
    }

    protected override void Update()
    {
        for (var i = 0; i < updateCollection.Count; i++)
        {
            var entry = updateCollection[i];
            if (!entry.ObservableObject.Alive())
            {
                updateCollection.RemoveAt(i--);
                continue;
            }
            if (!entry.ObservableObject.IsActiveInTree) continue;
            try { entry.OnUpdate(); }
            catch (Exception fault) { App.Log.Fault(entry, fault); }
        }
    }
}
