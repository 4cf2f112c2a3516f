namespace Tolvane.Engine.Messages;

/// Typed messages, delivered synchronously in order of subscription. Subscribing or unsubscribing during a delivery is safe:
/// a new handler gets the next message, a removed one gets nothing more.
public sealed class MessageBus(App app)
{
    readonly Dictionary<Type, object> topics = [];

    /// The subscription ends with its owner, which may be none for something that lives as long as the game.
    public IDisposable Subscribe<T>(Component? owner, Action<T> handler)
    {
        var topic = TopicOf<T>();
        var subscription = new Subscription<T>(topic, owner, handler);
        topic.Subscriptions = [.. topic.Subscriptions, subscription];
        if (owner != null) (owner.Subscriptions ??= []).Add(subscription);
        return subscription;
    }

    /// For a destroyed owner, which a rarely published topic would otherwise keep in memory with its whole scene.
    internal static void UnsubscribeAll(Component owner)
    {
        while (owner.Subscriptions is [.., var last]) last.Dispose();
    }

    public void Publish<T>(T message)
    {
        foreach (var subscription in TopicOf<T>().Subscriptions)
        {
            if (subscription.IsOver) continue;
            if (subscription.Owner is { IsDestroyed: true })
            {
                subscription.Dispose();
                continue;
            }
            try { subscription.Handler(message); }
            catch (Exception fault) { app.Log.Fault(subscription.Owner, fault); }
        }
    }

    Topic<T> TopicOf<T>()
    {
        if (topics.TryGetValue(typeof(T), out var known)) return (Topic<T>)known;
        var topic = new Topic<T>();
        topics.Add(typeof(T), topic);
        return topic;
    }

    sealed class Topic<T>
    {
        public Subscription<T>[] Subscriptions = [];
    }

    sealed class Subscription<T>(Topic<T> topic, Component? owner, Action<T> handler) : IDisposable
    {
        public Component? Owner { get; } = owner;
        public Action<T> Handler { get; } = handler;
        public bool IsOver { get; private set; }

        public void Dispose()
        {
            if (IsOver) return;
            IsOver = true;
            Owner?.Subscriptions!.Remove(this);
            topic.Subscriptions = [.. topic.Subscriptions.Where(other => other != this)];
        }
    }
}
