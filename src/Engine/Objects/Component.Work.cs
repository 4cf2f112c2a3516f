namespace Tolvane.Engine;

/// A component's routines, delayed calls, subscriptions and watched values, all of which end with it.
public abstract partial class Component
{
    /// The open subscriptions that this component owns.
    internal List<IDisposable>? Subscriptions { get; set; }

    /// The values that it watches.
    internal List<IDisposable>? Watched { get; set; }

    /// Runs at once up to the first wait. Ends for good when the node is switched off or destroyed.
    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        if (IsAwake && Node.IsActiveInTree && !IsDestroyed) return App.Routines.Start(this, steps);
        (App ?? App.Current).Log.Warning($"{this} is switched off and starts no routine");
        return Routine.NeverStarted;
    }

    /// Ends every routine of this component that runs that operation: `StopRoutines(FadeOut)`.
    public void StopRoutines(Delegate operation) => App?.Routines.Stop(this, operation);

    public void StopAllRoutines() => App?.Routines.StopAll(this);

    /// Calls the operation later in game time, never inside this call. Several of one operation may be pending.
    /// They survive switching off and end with destruction.
    public void Call(Action operation, float after = 0) => App.Calls.Schedule(this, operation, after, 0);

    public void CallRepeatedly(Action operation, float after, float every) => App.Calls.Schedule(this, operation, after, every);

    /// Takes back all pending calls of that operation.
    public void Cancel(Action operation) => App?.Calls.Cancel(this, operation);

    /// Postpones all pending calls, for a component that is paused while game time runs.
    public void PostponeCalls(float seconds) => App?.Calls.Postpone(this, seconds);

    public bool IsPending(Action operation) => App?.Calls.IsPending(this, operation) ?? false;

    /// Hears that type of message until this component is destroyed or the subscription is disposed.
    protected IDisposable Subscribe<T>(Action<T> handler) => App.Messages.Subscribe(this, handler);

    /// Shows the value now and at every write, also while this is switched off, until it is destroyed or stops watching.
    protected IDisposable Watch<T>(Reactive<T> value, Action<T> show) => new Watching<T>(this, value, show);

    /// Lets go of all watched values, before those of another model are shown.
    protected internal void StopWatching()
    {
        while (Watched is [.., var last]) last.Dispose();
    }

    protected void Publish<T>(T message) => App.Messages.Publish(message);

    /// Registers this as the `App.Single` of its type, replacing any earlier one, until it is destroyed.
    protected void BecomeSingle<T>() where T : Component => App.Singles.Set((T)this);

    /// The first instance persists across scenes. A later one destroys its node, returns false and gets no more callbacks.
    protected bool BecomePersistentSingle<T>() where T : Component
    {
        if (App.Single<T>() is { } first && first != this)
        {
            Node.Destroy();
            return false;
        }
        BecomeSingle<T>();
        Node.Root.Persist();
        return true;
    }
}
