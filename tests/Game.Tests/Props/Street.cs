using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Content.Props;
using Tolvane.Engine;

namespace Tolvane.Tests.Props;

/// The yard without its things: a brawler in the middle, and whatever a test puts there.
sealed class Street : Fight
{
    public Street(int seed = 7, bool isEmpty = true) : base("yard", seed)
    {
        if (isEmpty) App.Scenes.Active.Nodes.First(node => node.Name == "things").Destroy();
        // The team comes a frame later.
        Run(0.05f);
        Player.Node.WorldPosition = new(Middle, 0);
    }

    public Player Player => PlayerCharacterContainer.currentPlayer!;

    public SceneNode Place(string prop, float x, float y = 0, Action<SceneNode>? author = null)
    {
        var template = App.State<PropTemplates>()[prop].Copy(at: new Vector2(x, y));
        author?.Invoke(template);
        return template;
    }
}
