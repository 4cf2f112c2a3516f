using Tolvane.Engine;

namespace Tolvane.Core;

public interface IObservableUpdate
{
    void OnUpdate();
    void ObservableStart();
    SceneNode? ObservableObject { get; }
}

/// <summary>Published by a component that `UpdateManager` should update.</summary>
public readonly record struct UpdateAction(IObservableUpdate Update);

/// <summary>
/// A component that is updated by `UpdateManager`: after a call of `ObservableStart`, its `OnUpdate` is called once a frame while its node is active.
/// </summary>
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
