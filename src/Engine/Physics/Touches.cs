using System.Numerics;
using SolidContact = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;

namespace Tolvane.Engine.Physics;

/// Finds out after each step who met, stayed and parted, and tells the components of both sides.
internal sealed class Touches(App app)
{
    readonly Dictionary<ulong, Touch> byPair = [];
    readonly List<Touch> inOrder = [];
    int step;
    int telling, over;

    public void BeginStep() => step++;

    /// Two overlap in this step, at least one of them a trigger.
    public void NoteTrigger(Collider a, Collider b) => Find(a, b, true).Seen = step;

    /// The library reports when two solid ones begin and end to touch, in the middle of its step: here it is only noted.
    public bool Begin(SolidContact contact)
    {
        Find((Collider)contact.FixtureA.Tag, (Collider)contact.FixtureB.Tag, false).Solid = contact;
        return true;
    }

    public void End(SolidContact contact)
    {
        var (first, second) = InOrder((Collider)contact.FixtureA.Tag, (Collider)contact.FixtureB.Tag);
        if (byPair.TryGetValue(KeyOf(first, second), out var touch)) touch.Solid = null;
    }

    Touch Find(Collider a, Collider b, bool isTrigger)
    {
        var (first, second) = InOrder(a, b);
        var key = KeyOf(first, second);
        if (byPair.TryGetValue(key, out var touch)) return touch;
        byPair.Add(key, touch = new(key, first, second, isTrigger));
        inOrder.Add(touch);
        first.TouchCount++;
        second.TouchCount++;
        return touch;
    }

    static (Collider, Collider) InOrder(Collider a, Collider b) => a.Number < b.Number ? (a, b) : (b, a);

    static ulong KeyOf(Collider first, Collider second) => (ulong)first.Number << 32 | second.Number;

    /// In the order of meeting. Callbacks may create, switch off and destroy whatever they like.
    public void Tell()
    {
        telling++;
        var count = inOrder.Count;
        for (var i = 0; i < count; i++)
        {
            var touch = inOrder[i];
            if (touch.IsOver) continue;
            if (touch.IsTrigger ? touch.Seen != step : touch.Solid == null)
            {
                Part(touch);
                continue;
            }
            var isNew = touch.Told == 0;
            touch.Told = Math.Max(touch.Told, 1);
            TellSide(touch, touch.First, touch.Second, isNew ? Moment.Enter : Moment.Stay);
            if (touch.IsOver) continue;
            touch.Told = 2;
            TellSide(touch, touch.Second, touch.First, isNew ? Moment.Enter : Moment.Stay);
        }
        telling--;
        Forget();
    }

    /// A collider that is switched off or destroyed leaves at once everything it touches.
    public void Leave(Collider collider)
    {
        telling++;
        for (var i = 0; i < inOrder.Count; i++)
        {
            var touch = inOrder[i];
            if (!touch.IsOver && (touch.First == collider || touch.Second == collider)) Part(touch);
        }
        telling--;
        Forget();
    }

    void Part(Touch touch)
    {
        touch.IsOver = true;
        over++;
        touch.First.TouchCount--;
        touch.Second.TouchCount--;
        byPair.Remove(touch.Key);
        if (touch.Told >= 1) TellSide(touch, touch.First, touch.Second, Moment.Exit);
        if (touch.Told == 2) TellSide(touch, touch.Second, touch.First, Moment.Exit);
    }

    /// Not while a callback runs inside a walk over the list.
    void Forget()
    {
        if (over == 0 || telling > 0) return;
        inOrder.RemoveAll(static touch => touch.IsOver);
        over = 0;
    }

    enum Moment { Enter, Stay, Exit }

    void TellSide(Touch touch, Collider own, Collider other, Moment moment)
    {
        var callback = (touch.IsTrigger, moment) switch
        {
            (true, Moment.Enter) => Callbacks.OnTriggerEnter,
            (true, Moment.Stay) => Callbacks.OnTriggerStay,
            (true, _) => Callbacks.OnTriggerExit,
            (false, Moment.Enter) => Callbacks.OnContactEnter,
            (false, Moment.Stay) => Callbacks.OnContactStay,
            _ => Callbacks.OnContactExit,
        };
        // Kept before the first callback, which may move things to other nodes.
        var (node, carrier) = (own.Node, own.Body?.Node);
        TellNode(touch, own, other, node, callback);
        if (carrier != null && carrier != node) TellNode(touch, own, other, carrier, callback);
    }

    void TellNode(Touch touch, Collider own, Collider other, SceneNode node, Callbacks callback)
    {
        for (var i = 0; i < node.Components.Count; i++)
        {
            var component = node.Components[i];
            // A scene that is being unloaded has no use for it any more, and must not take it for play.
            if ((component.Overrides & callback) == 0 || !component.IsAwake || component.IsUnloading) continue;
            try { Call(component, touch, own, other, callback); }
            catch (Exception fault) { app.Log.Fault(component, fault); }
        }
    }

    void Call(Component component, Touch touch, Collider own, Collider other, Callbacks callback)
    {
        switch (callback)
        {
            case Callbacks.OnTriggerEnter: component.OnTriggerEnter(other); break;
            case Callbacks.OnTriggerStay: component.OnTriggerStay(other); break;
            case Callbacks.OnTriggerExit: component.OnTriggerExit(other); break;
            case Callbacks.OnContactEnter: component.OnContactEnter(touch.ContactOf(own, step)); break;
            case Callbacks.OnContactStay: component.OnContactStay(touch.ContactOf(own, step)); break;
            default: component.OnContactExit(new(own, other, Vector2.Zero, Vector2.Zero)); break;
        }
    }
}
