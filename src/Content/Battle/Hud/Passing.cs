using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

/// Destroys its node after a time, by way of its entrance if it has one.
sealed class Passing : Component
{
    public float seconds = 1.2f;

    protected override void Start() => Call(Leave, seconds);

    void Leave() => Motion.Close(Node, Node.Destroy);
}
