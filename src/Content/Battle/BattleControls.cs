using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// What thumbs, mouse and keys act on in a fight: a stick on one side, blows on the other. A tap anywhere strikes too.
static class BattleControls
{
    /// In interface units; the battle buttons lie on an arc around the thumb's joint.
    const float StickReach = 62;

    public static SceneNode Build()
    {
        var stick = Stick(out var keys);
        SceneNode[] skills =
        [
            Strike(keys),
            Skill(new ActionButton { moveName = UnlockablePlayerMovesName.JUMP_ATTACK }, -262, 84, 92, Look.TealTone, Key.K, "foot", -18),
            Skill(new ActionButton { moveName = UnlockablePlayerMovesName.CHARGE_ATTACK }, -236, 196, 92, Look.GoldTone, Key.L, "hand", 20),
            Burst(-112, 262),
            Swap(-232, 304),
        ];
        var flash = BurstFlash.Build(out var avatar);
        var (steering, striking) = (Hand("steering"), Hand("striking"));
        steering.Children.Add(stick);
        foreach (var skill in skills) striking.Children.Add(skill);
        var controls = new SceneNode("controls")
        {
            Rect = UiRect.Fill(),
            Components = { new SafeArea() },
            Children = { steering, striking }
        };
        var turn = new SceneNode("turn") { Rect = Ui.Sized(250, 60), Components = { new TurnArrows() } };
        stick.Children.Add(turn);
        stick.Components.Add(new GesturePrompt { prompt = turn });
        // Stays where it is when the stick shrinks: the thumb that stands for the keys must not drift.
        controls.Children.Add(new("stick keys")
        {
            Rect = new() { Anchor = Vector2.Zero, AnchoredPosition = new(150, 150) },
            Components = { keys, new StickKeys() }
        });
        return new("battle controls")
        {
            Components =
            {
                new Canvas(), new BattleScreenMenu { skillControls = [striking, .. skills], movementControls = [steering, stick],
                    burstFlash = flash, burstFlashAvatar = avatar },
                Marks(out var marks),
            },
            Children = { controls, marks, flash },
        };
    }

    /// All controls of one hand hang on its corner of the screen.
    static SceneNode Hand(string name) =>
        new(name) { Rect = new() { Anchor = Vector2.Zero }, Components = { new CanvasGroup(), new StepsBackForKeys() } };

    static SceneNode Stick(out SteeredByKeys keys)
    {
        var knob = new SceneNode("knob")
        {
            Rect = Ui.Sized(72, 72),
            Components = { new RoundPlate { tone = Look.KnobTone, line = 4,
                catchesTouches = false } },
        };
        var socket = new SceneNode("socket")
        {
            Rect = Ui.Sized(170, 170),
            Components = { new StickSocket() },
            Children = { knob },
        };
        keys = new SteeredByKeys();
        var place = new SceneNode("stick")
        {
            Rect = new()
            {
                Anchor = Vector2.Zero,
                AnchoredPosition = new(150, 150),
                SizeDelta = new(170)
            }
        };
        place.Components.Add(new VirtualJoyStickUI { socket = socket, knob = knob, restingPlace = place, reach = StickReach });
        place.Children.Add(socket);
        return place;
    }

    /// Only shows where to tap, and which key does it: the finger goes through to the fight.
    static SceneNode Strike(SteeredByKeys stick)
    {
        var plate = new RoundPlate { tone = Look.HotTone, line = 7, catchesTouches = false };
        return new("strike")
        {
            Rect = new() { Anchor = new(1, 0), AnchoredPosition = new(-118, 116), SizeDelta = new(136) },
            Components = { plate, new TappedByKey { key = Key.J }, new SwipedByKey { keys = [Key.Space, Key.Shift], stick = stick } },
            Children = { Part("hand", 0, 1.15f, 92), Label("J", 136) },
        };
    }

    static SceneNode Skill(ActionButton logic, float x, float y, float size, Tone tone, Key key, string part, float angle)
    {
        var button = Ui.RoundButton("", tone, size, sign: Part(part, angle, 0.8f, size * 0.7f));
        button.Components.Add(new TappedByKey { key = key });
        button.Children.Add(Label(key.ToString(), size));
        button.Children.Add(Price(logic, size));
        button.Children.Add(new("charges")
        {
            Rect = new() { Anchor = new(0.5f, 1), SizeDelta = new(size, 0) },
            Components = { new ChargePips { logic = logic } }
        });
        return Place(logic, button, x, y);
    }

    /// The breath that the move takes.
    static SceneNode Price(ActionButton logic, float size)
    {
        var price = Ui.Title("", 17, color: Look.Energy);
        price.Rect = new() { Anchor = new(0.5f, 0), AnchoredPosition = new(size * -0.34f, size * 0.12f), SizeDelta = new(30, 20) };
        price.Get<Text>().outline = Look.Ink;
        price.Components.Add(new ShowsPrice { logic = logic });
        return price;
    }

    static SceneNode Burst(float x, float y)
    {
        var button = Ui.RoundButton("energy", Look.VioletTone, 108);
        button.Components.Add(new TappedByKey { key = Key.U });
        button.Children.Add(Label("U", 108));
        return Place(new SpecialAttackButton(), button, x, y);
    }

    static SceneNode Swap(float x, float y)
    {
        var face = new SceneNode("face")
        {
            Rect = Ui.Sized(50, 50),
            Components = { new FigureImage { focus = "head", zoom = 0.46f, isFramed = true, headroom = 8, catchesTouches = false },
            new FollowsBrawler { showsNext = true } }
        };
        var button = Ui.RoundButton("", Look.QuietTone, 76, sign: face);
        button.Components.Add(new TappedByKey { key = Key.I });
        button.Children.Add(Label("I", 76));
        return Place(new SwapButton(), button, x, y);
    }

    /// The logic stays awake while its button is hidden.
    static SceneNode Place(BattleButton logic, SceneNode button, float x, float y)
    {
        logic.customButton = button.Get<Button>();
        return new(logic.GetType().Name)
        {
            Rect = new() { Anchor = new(1, 0), AnchoredPosition = new(x, y), SizeDelta = button.Rect!.Size },
            Components = { logic, new BattleButtonLook { logic = logic, plate = button.Get<RoundPlate>() } },
            Children = { button },
        };
    }

    /// A fist or a shoe of whoever is in play.
    static SceneNode Part(string part, float angle, float zoom, float size) => new(part)
    {
        Rect = Ui.Sized(size, size),
        Components = { new FigureImage { focus = part, isIcon = true, angle = angle, zoom = zoom, catchesTouches = false },
            new FollowsBrawler() },
    };

    static SceneNode Label(string key, float size) => new("key")
    {
        Rect = new() { Anchor = new(0.5f, 0), AnchoredPosition = new(size * 0.34f, size * 0.12f), SizeDelta = new(28, 26) },
        Components = { new Plate { tone = Tone.Flat("#1b102b"), catchesTouches = false } },
        Children = { Ui.Title(key, 19) },
    };

    static GestureResponseController Marks(out SceneNode home)
    {
        home = new("marks") { Rect = UiRect.Fill() };
        return new GestureResponseController
        {
            tapGestureResponse = Mark(new GestureResponse(), new TouchRing { width = 3 }, 70, home),
            attackGestureResponse = Mark(new GestureResponse(), new TouchRing { width = 6 }, 90, home),
            swipeGestureResponse = Mark(new GestureResponse { isSwipe = true }, new SwipeStroke(), 34, home),
        };
    }

    static GestureResponse Mark(GestureResponse response, Graphic look, float size, SceneNode home)
    {
        home.Children.Add(new("mark")
        {
            IsActive = false,
            Rect = Ui.Sized(size, size),
            Components = { new CanvasGroup(), look, response }
        });
        return response;
    }
}
