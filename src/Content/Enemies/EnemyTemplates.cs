using Tolvane.Content.Enemies.Bosses;
using Tolvane.Enemies;
using Tolvane.Engine;

namespace Tolvane.Content.Enemies;

/// The templates of all enemies by name, each made when it is first asked for.
public sealed class EnemyTemplates
{
    static readonly Dictionary<string, Func<SceneNode>> Makers = new()
    {
        ["siga"] = static () => new EnemyKind("siga") { HpFactor = 0.75f, Speed = 2.3f, AttackClips = 2 }.Build(new SigaAction()),
        ["combo"] = static () =>
            new EnemyKind("combo") { Blow = 90, Speed = 2.6f, EngagingPause = 0.4f, AttackClips = 3 }.Build(new ComboEnemyAction()),
        ["tanky"] = Thugs.Tanky,
        ["ranged"] = Thugs.Ranged,
        ["shielded"] = Thugs.Shielded,
        ["thrower"] = Thugs.Thrower,
        ["charger"] = Creatures.Charger,
        ["aswang"] = Creatures.Aswang,
        ["manananggal"] = Creatures.Manananggal,
        ["divuz"] = DivuzBoss.Build,
    };

    readonly Dictionary<string, Enemy> made = [];

    public static IEnumerable<string> Names => Makers.Keys;

    public Enemy this[string name]
    {
        get
        {
            if (!made.TryGetValue(name, out var template)) made[name] = template = Makers[name]().Get<Enemy>();
            return template;
        }
    }
}
