using Tolvane.Brawlers;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Backdrops;
using Tolvane.Engine.Physics;
using Tolvane.Stages;
using Tolvane.Stages.View;

namespace Tolvane.Content.Stages;

/// Brings one enemy into a running fight: out of a place that the backdrop shows, or on foot from an end of the street.
sealed class StreetSpawner : EnemySpawner
{
    /// From the brawler to where anybody may land, and how far he may leap to get there.
    const float Berth = 1.6f, Leap = 3.5f;

    /// Beyond the edge of the view.
    const float Margin = 1;

    /// From an end of the street to whoever comes out there.
    const float Body = 0.7f;

    public Entry entry;

    /// Seconds after the first of his wave.
    public float delay;

    /// Belongs to the street and not to the room's own wave.
    public bool isLatecomer;

    /// So many come the same way before him.
    public int rank;

    /// How far from the brawler he lands, ahead of him or behind him; none for whoever is in no ambush.
    public float? ambush;

    BackdropEntry? from;

    public override void SpawnEnemy()
    {
        var brawler = PlayerCharacterContainer.currentPlayer?.Node.WorldPosition.X ?? Node.WorldPosition.X;
        var street = AreaBounds.GetActiveAreaBounds()!.GetBounds();
        float Inside(float x) => Math.Clamp(x, street.Min.X + Body, street.Max.X - Body);
        float x;
        if (ambush is { } distance)
        {
            x = Inside(brawler + distance);
            // At an end of the street all of them come from its other side.
            if (MathF.Abs(x - brawler) < Berth) x = Inside(brawler - distance);
            from = Nearest(x);
        }
        else
        {
            from = entry == Entry.Waits ? AnyInSight(street) : null;
            x = from?.Place.X ?? 0;
            var (left, right) = (brawler - Berth, brawler + Berth);
            // On the door's side of him, if the street has room there.
            if (x > left && x < right) x = Inside(x < brawler && left == Inside(left) || right != Inside(right) ? left : right);
        }
        if (from == null) x = Outside(entry == Entry.FromLeft || ambush < 0);
        foreach (var data in spawnsData)
            if (data.spawnPoint is { } place) place.WorldPosition = place.WorldPosition with { X = x };
        base.SpawnEnemy();
    }

    protected override void ShowEntry(Enemy enemy)
    {
        base.ShowEntry(enemy);
        enemy.action.animationController.smokeEntry?.IsActive = false;
        if (PlayerCharacterContainer.currentPlayer is { } brawler) enemy.FaceDestination(brawler.Node.WorldPosition);
        if (from is { } place) enemy.action.animationController.Get<ComesOut>().Begin(place, enemy.action);
        else enemy.Get<WalksIn>().Enabled = true;
    }

    float Outside(bool isLeft)
    {
        var (min, max) = StageCamera.Instance!.Bounds;
        var distance = Margin + StageBuilder.Between * rank;
        return isLeft ? min.X - distance : max.X + distance;
    }

    BackdropEntry? AnyInSight(Bounds street)
    {
        var (min, max) = StageCamera.Instance!.Bounds;
        var (left, right) = (MathF.Max(min.X, street.Min.X) + Body, MathF.Min(max.X, street.Max.X) - Body);
        var seen = Entries().Where(one => one.Place.X > left && one.Place.X < right && !IsTaken(one)).ToList();
        return seen.Count == 0 ? null : App.Dice.Pick(seen);
    }

    BackdropEntry? Nearest(float x)
    {
        var near = Entries().Where(one => MathF.Abs(one.Place.X - x) < Leap).ToList();
        return near.Count == 0 ? null : near.MinBy(one => (IsTaken(one), MathF.Abs(one.Place.X - x)));
    }

    /// In coordinates of the world.
    IEnumerable<BackdropEntry> Entries()
    {
        var backdrops = new List<BackdropRenderer>();
        App.FindAll(backdrops);
        return from backdrop in backdrops
               where !backdrop.isInFront
               from one in backdrop.Backdrop.Entries
               select one with { Place = one.Place + backdrop.Node.WorldPosition };
    }

    /// Somebody else is just coming out.
    bool IsTaken(BackdropEntry entry)
    {
        var others = new List<ComesOut>();
        App.FindAll(others);
        return others.Exists(other => other.Enabled && other.From == entry.Place);
    }
}
