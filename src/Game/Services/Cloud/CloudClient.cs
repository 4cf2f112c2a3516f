using Tolvane.Engine;

namespace Tolvane.Services;

/// What all clients of the local cloud share.
public sealed class CloudLine : IOutlivesRestart
{
    Task last = Task.CompletedTask;

    public static CloudLine Current => App.Current.State<CloudLine>();

    /// Whether a frame waits for the server, so that answers come at the same frame in every run. A player's window does not.
    public bool IsInStep { get; set; } = true;

    /// Runs on a worker thread, after all that was sent before.
    public void Send(Action work)
    {
        last = last.ContinueWith(_ => work(), CancellationToken.None, TaskContinuationOptions.LongRunning, TaskScheduler.Default);
        if (IsInStep) last.Wait();
    }
}

/// The device's side of a service of the local cloud. A request reaches the server after `Delay`, unless the network is down by then.
public abstract class CloudClient : StandIn
{
    protected CloudServer Server { get; } = CloudServer.Current;

    protected Task Request(Action work) => Request(() =>
    {
        work();
        return true;
    });

    /// For a library that answers by callbacks: on the main thread, and with a failure when its time limit is over.
    protected void Request<T>(Func<T> work, Action<T> onSuccess, Action<CloudException> onError) => CloudCall.Await(() => Request(work), task =>
    {
        if (task.IsCompletedSuccessfully) onSuccess(task.Result);
        else onError(CloudCall.FailureOf(task));
    });

    protected Task<T> Request<T>(Func<T> work)
    {
        var answer = new TaskCompletionSource<T>();
        Answer(failure =>
        {
            var isOnline = OutsideServices.Current.Network.IsReachable;
            CloudLine.Current.Send(() =>
            {
                try
                {
                    if (!isOnline) throw new CloudException(CloudError.Offline);
                    if (failure != null) throw new CloudException(CloudError.Unavailable, failure.Message);
                    answer.SetResult(work());
                }
                catch (Exception fault) { answer.SetException(fault); }
            });
        });
        return answer.Task;
    }
}
