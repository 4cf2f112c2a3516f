using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Content.Enemies;
using Tolvane.Content.Scenes;
using Tolvane.Core;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Tests.Enemies;

/// A fight in the night street: a brawler in the middle, and whoever is put there against him.
sealed class Arena : IDisposable
{
    public const float Middle = 5.33f;

    public Arena(int seed, int difficulty = 0)
    {
        App = new(new() { Seed = seed });
        SceneList.Register(App);
        App.Scenes.Load("gauntlet");
        App.Frame(0);
        while (PlayerCharacterContainer.currentPlayer == null) App.Frame(0);
        GameManager.instance!.stageDifficulty = (StageInfo.Difficulty)difficulty;
        App.Find<WaveCaller>()!.Node.Destroy();
        var enemies = new List<Enemy>();
        App.FindAll(enemies);
        foreach (var enemy in enemies) enemy.Node.Destroy();
        Player = PlayerCharacterContainer.currentPlayer!;
        App.Frame(0);
    }

    public App App { get; }
    public Player Player { get; }

    public Enemy Add(string kind, float x, float y = 0)
    {
        var enemy = App.State<EnemyTemplates>()[kind].Copy(at: new Vector2(x, y));
        enemy.Get<EnemyController>().visionRadius = 20;
        return enemy;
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

    public HitBox.HitResult Strike(Enemy enemy, int damage, AttackType type = AttackType.BASIC)
    {
        var blow = HitBox.HitProperties.Init();
        (blow.damage.damage, blow.attackType, blow.sourceCharacter, blow.sourceTransform) = (damage, type, Player, Player.Node);
        return enemy.hitBox.ReceiveDamage(blow, willFlinch: true, willKnockUp: true);
    }

    public void Dispose()
    {
        App.Dispose();
        Assert.Equal(0, App.Log.FaultCount);
    }
}
