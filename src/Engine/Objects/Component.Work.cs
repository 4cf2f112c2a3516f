namespace Tolvane.Engine;

/// What a component sets going: routines, delayed calls and subscriptions, all of which end with it.
public abstract partial class Component
{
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

    /// Puts all pending calls off: for somebody whose time stands still while the game's goes on.
    public void PostponeCalls(float seconds) => App?.Calls.Postpone(this, seconds);

    public bool IsPending(Action operation) => App?.Calls.IsPending(this, operation) ?? false;

    /// Hears that type of message until this component is destroyed or the subscription is disposed.
    protected IDisposable Subscribe<T>(Action<T> handler) => App.Messages.Subscribe(this, handler);

    protected void Publish<T>(T message) => App.Messages.Publish(message);

    /// Makes this the one that `App.Single` answers, in place of any earlier one, until it is destroyed.
    protected void BecomeSingle<T>() where T : Component => App.Singles.Set((T)this);

    /// The first of its kind lives on outside every scene. A later one destroys its node, answers false and runs nothing more.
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
