using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Stages.Screens;

/// A list of short messages. The line template decides how a line leaves.
public sealed class ActionLogUI : Component
{
    public Text _text = null!;

    /// The message is shown in the player's language if it is a term.
    public void Log(string message)
    {
        var line = _text.Copy(_text.Node.Parent);
        line.Term = message;
        line.Node.IsActive = true;
    }
}
