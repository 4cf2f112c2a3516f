using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Content.Props;
using Tolvane.Content.Scenes;
using Tolvane.Engine;

namespace Tolvane.Tests.Props;

/// The yard without its things: a brawler in the middle, and whatever a test puts there.
sealed class Street : IDisposable
{
    public const float Middle = 5.33f;

    public Street(int seed = 7, bool isEmpty = true)
    {
        App = new(new() { Seed = seed });
        SceneList.Register(App);
        App.Scenes.Load("yard");
        App.Frame(0);
        if (isEmpty) App.Scenes.Active.Nodes.First(node => node.Name == "things").Destroy();
        // The team comes a frame later.
        Run(0.05f);
        Player.Node.WorldPosition = new(Middle, 0);
    }

    public App App { get; }
    public Player Player => PlayerCharacterContainer.currentPlayer!;

    public SceneNode Place(string prop, float x, float y = 0, Action<SceneNode>? author = null)
    {
        var template = App.State<PropTemplates>()[prop].Copy(at: new Vector2(x, y));
        author?.Invoke(template);
        return template;
    }

    public HitBox.HitResult Strike(HitBox target, Character? by, int damage = 10)
    {
        var blow = HitBox.HitProperties.Init();
        (blow.damage.damage, blow.sourceCharacter, blow.sourceTransform) = (damage, by, by?.Node);
        return target.ReceiveDamage(blow, willFlinch: true, willKnockUp: true);
    }

    public List<T> All<T>() where T : class
    {
        var all = new List<T>();
        App.FindAll(all);
        return all;
    }

    public void Run(float seconds)
    {
        for (var end = App.Time.Now + seconds; App.Time.Now < end;) App.Frame(1 / 60.0);
    }

    public bool Until(Func<bool> isReached, float seconds)
    {
        for (var end = App.Time.Now + seconds; !isReached(); App.Frame(1 / 60.0))
            if (App.Time.Now >= end) return false;
        return true;
    }

    public void Dispose()
    {
        App.Dispose();
        Assert.Equal(0, App.Log.FaultCount);
    }
}
