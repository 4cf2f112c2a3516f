using System.Numerics;
using Tolvane.Combat;
using Tolvane.Content.Stages;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Effects;

namespace Tolvane.Content.Spectacle;

/// Ready-made looks for bursts and boss attacks. Each is a node to hang under something that stands on the floor and faces right;
/// none of them touches the rules. The art guide says how they go together.
static class Fx
{
    /// Between what is wrapped and the shapes just before and behind it.
    const float Skin = 0.001f;

    /// How much farther back than its middle a beam or a funnel is drawn, so that all whom it hits are seen before it.
    static float BehindVictims => 0.7f * GlobalSettings.sortingScale;

    /// Gives a fighter the colours of his cut-in, and the dark, the glow and the ring of wind that last through his burst.
    public static void AddBurstLook(CharacterAction action, EnergyColors colors)
    {
        var aura = Group("aura",
            Part(new Dimming()),
            Part(new Glow { colors = colors, radius = 1.5f, brightness = 0.7f }),
            Upright(new Swirl
            {
                colors = colors,
                count = 4,
                length = 0.01f,
                startRadius = 0.6f,
                endRadius = 1.35f,
                thickness = 0.05f,
                openness = 0.24f,
                travel = 1.6f,
                SortingLayer = -1,
                SortingOrder = 1,
            }),
            Part(new Scatter { effect = "ember", tint = colors.Bright, radius = 0.8f, velocity = new(0, 3), spread = 0.5f }));
        aura.IsActive = false;
        action.Node.Children.Add(aura);
        action.Node.Components.Add(new BurstLook { colors = colors, action = action, aura = aura });
    }

    /// A roaring beam from a point to the end node, which somebody else moves. It lights and scorches the floor below it.
    public static SceneNode Beam(EnergyColors colors, Vector2 from, SceneNode end, float radius)
    {
        var floor = new Vector2(from.X, 0);
        return Group("beam",
            Ray(colors, from, end, radius),
            Part(new Scatter { effect = "scorch", end = end, rate = 16, radius = 0.5f, life = 4 }, floor),
            Part(Chips(rate: 18, end), floor));
    }

    /// A beam without its marks on the floor, for one that comes from above.
    public static SceneNode Ray(EnergyColors colors, Vector2 from, SceneNode end, float radius)
    {
        var floor = new Vector2(from.X, 0);
        return Group("ray",
            Part(new Dimming()),
            Part(new Glow { colors = colors, end = end, radius = 1.9f, height = from.Y }, floor),
            Part(Jolt(colors)),
            Part(new Streak
            {
                colors = colors,
                end = end,
                startRadius = radius,
                endRadius = radius * 1.4f,
                opening = 1.4f,
                raggedness = 0.42f,
                snake = 0.06f,
            }, from, BehindVictims),
            Part(new Swirl
            {
                colors = colors,
                end = end,
                shown = Swirl.Halves.Near,
                count = 12,
                startRadius = radius * 1.1f,
                endRadius = radius * 2.2f,
                openness = 0.4f,
                travel = 1.1f,
            }, from, -Skin),
            Part(new Scatter
            {
                effect = "lick",
                tint = colors.Main,
                end = end,
                rate = 50,
                lowest = from.Y - radius * 1.4f,
                highest = from.Y + radius * 1.6f,
                velocity = new(10, 0.6f),
                spread = 1.6f,
                life = 0.3f,
            }, floor),
            Part(Sparks(colors, rate: 60, from.Y, new(6, 0.5f), end), floor));
    }

    /// A flickering star, for a muzzle or a beam's head.
    public static SceneNode Star(EnergyColors colors, Vector2 at, float radius) =>
        Part(new Flare { colors = colors, startRadius = radius }, at, -2 * Skin);

    /// What follows a thing that flies at a height: its tail, its light and its sparks.
    public static SceneNode Comet(EnergyColors colors, float height, float radius, float length)
    {
        var tail = Part(new Streak
        {
            colors = colors,
            length = length,
            startRadius = radius,
            endRadius = 0,
            opening = 0.4f,
            raggedness = 0.5f,
            swellSeconds = 0.2f,
        }, new(radius, height), Skin);
        tail.Scale = new(-1, 1);
        var sparks = Sparks(colors, rate: 24, height, new(-1, 0.5f));
        sparks.lastPieces = 6;
        var glow = new Glow { colors = colors, radius = radius * 3.2f, height = height, brightness = 0.8f };
        return Group("comet", tail, Part(glow), Part(sparks));
    }

    /// Rings that widen behind something very fast.
    public static SceneNode ShockRings(EnergyColors colors, float height, float radius)
    {
        var rings = new Swirl
        {
            colors = colors,
            count = 2,
            length = radius * 2.4f,
            startRadius = radius,
            endRadius = radius * 1.5f,
            thickness = 0.05f,
            travel = 2.4f,
        };
        var node = Part(rings, new(0, height), -Skin);
        node.Scale = new(-1, 1);
        return node;
    }

    /// A funnel of wind that stands on the floor, scours it, and dies down after so many seconds.
    public static SceneNode Twister(EnergyColors colors, float height, float radius, float seconds)
    {
        T Funnel<T>(T shape, float width) where T : EnergyShape
        {
            shape.colors = colors;
            shape.length = height;
            shape.startRadius = radius * 0.16f * width;
            shape.endRadius = radius * width;
            shape.snake = 0.24f;
            shape.swellSeconds = 0.3f;
            shape.seconds = seconds;
            return shape;
        }

        Swirl Coils(Swirl.Halves half) =>
            Funnel(new Swirl { shown = half, count = 32, thickness = 0.1f, openness = 0.24f, travel = 0.45f }, 1);

        // Dark, so that the coils stand out against it.
        var body = Funnel(new Streak { opening = 0.2f, closing = 0.3f, raggedness = 0.16f, flow = 5, heat = 0.62f }, 0.78f);
        var dusk = Color.Lerp(colors.Deep, colors.Main, 0.35f);
        body.colors = new(colors.Deep, dusk, Color.Lerp(dusk, colors.Main, 0.5f), colors.Main);
        return Group("twister",
            Part(Jolt(colors)),
            Part(new Dimming()),
            Part(new Glow { colors = colors, radius = radius * 1.9f, height = height / 2, seconds = seconds }),
            Upright(Coils(Swirl.Halves.Far), BehindVictims + Skin),
            Upright(body, BehindVictims),
            Upright(Coils(Swirl.Halves.Near), -Skin),
            Part(new Scatter { effect = "scour", rate = 5, life = 3.5f }),
            Part(Puffs(colors.Bright, rate: 16, height: 0.1f, spread: 2.4f)),
            Part(Chips(rate: 7)));
    }

    /// A shake and one flash behind the fighters, for the moment when something big is let loose.
    public static FlairsOnEnable Jolt(EnergyColors colors) => new()
    {
        flairs =
        [
            Flairs.Shake(2, 0.6f, 0.35f, Direction2D.LEFT),
            Flairs.Underlay(0.25f, new((0, colors.Main.Fade(0.9f)), (1, colors.Main.Fade(0)))),
        ],
    };

    public static Scatter Sparks(EnergyColors colors, float rate, float height, Vector2 velocity, SceneNode? end = null) => new()
    {
        effect = "ember",
        tint = colors.Bright,
        rate = rate,
        end = end,
        lowest = height * 0.6f,
        highest = height * 1.4f,
        velocity = velocity,
        spread = 2.6f,
        spin = 4,
        life = 0.5f,
    };

    /// Bits of the floor that jump up and bounce.
    public static Scatter Chips(float rate, SceneNode? end = null) => Tossed("chip", rate, end);

    /// Anything that is thrown up, tumbles and comes to lie.
    public static Scatter Tossed(string effect, float rate, SceneNode? end = null) => new()
    {
        effect = effect,
        rate = rate,
        end = end,
        radius = 0.5f,
        velocity = new(1.5f, 5),
        spread = 2.2f,
        gravity = 15,
        spin = 14,
        life = 1.4f,
    };

    public static Scatter Puffs(Color tint, float rate, float height, float spread) => new()
    {
        effect = "puff",
        tint = tint,
        rate = rate,
        lastPieces = 6,
        lowest = height,
        highest = height + 0.1f,
        spread = spread,
        gravity = spread,
        spin = 2,
        life = 0.5f,
    };

    /// A smaller depth is nearer.
    public static SceneNode Part(Component look, Vector2 at = default, float depth = 0) =>
        new(look.GetType().Name) { Position = at, Depth = depth, Components = { look } };

    /// Turns a shape so that it runs upwards.
    public static SceneNode Upright(EnergyShape shape, float depth = 0)
    {
        var node = Part(shape, default, depth);
        node.Rotation = 90;
        return node;
    }

    public static SceneNode Group(string name, params IEnumerable<SceneNode> parts)
    {
        var group = new SceneNode(name);
        foreach (var part in parts) group.Children.Add(part);
        return group;
    }
}
