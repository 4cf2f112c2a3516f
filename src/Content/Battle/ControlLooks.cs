using System.Globalization;
using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Content.Interface;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Battle;

/// Keeps a picture that of the brawler in play, or of the one who would come in.
sealed class FollowsBrawler : Component
{
    public bool showsNext;

    FigureImage image = null!;
    Player? shown;

    protected override void Awake() => image = Get<FigureImage>();

    protected override void Update()
    {
        var player = showsNext ? SwapButton.Next : PlayerCharacterContainer.currentPlayer;
        if (player == null || player == shown) return;
        shown = player;
        image.figure = player.data.figure;
    }
}

/// Shows a battle button's wait, its charge, and that it cannot be paid for.
sealed class BattleButtonLook : Component
{
    public BattleButton logic = null!;
    public RoundPlate plate = null!;

    Tone ownTone;

    protected override void Awake() => ownTone = plate.tone;

    protected override void Update()
    {
        plate.cooldown = logic.CooldownRate;
        if (logic is SpecialAttackButton)
        {
            // Full it beats like a heart, so that it is seen from the corner of an eye.
            plate.ring = logic.FillRate;
            plate.tone = logic.IsReady ? Look.HotTone : Look.QuietTone;
            plate.Node.Scale = new(logic.IsReady ? 1 + 0.05f * MathF.Sin((float)Time.RealNow * 9) : 0.88f);
        }
        else if (logic is ActionButton action) plate.tone = action.isStaminaShort ? Look.QuietTone : ownTone;
    }
}

/// Turns red while the brawler in play cannot pay.
sealed class ShowsPrice : Component
{
    public ActionButton logic = null!;

    Text text = null!;
    int shown = -1;

    protected override void Awake() => text = Get<Text>();

    protected override void Update()
    {
        text.color = logic.isStaminaShort ? Look.Hot : Look.Energy;
        if (logic.staminaCost == shown) return;
        shown = logic.staminaCost;
        text.Content = shown.ToString(CultureInfo.InvariantCulture);
    }
}

/// A point for each use that a skill can hold, lit while it is there; none for a skill that holds only one.
sealed class ChargePips : Graphic
{
    public ActionButton logic = null!;

    public ChargePips() => catchesTouches = false;

    protected override void Draw(Brush brush)
    {
        if (logic.Charges is not { Most: > 1 } charges) return;
        for (var i = 0; i < charges.Most; i++)
        {
            var place = Node.Rect!.Center + new Vector2((i - (charges.Most - 1) / 2f) * 22, 0);
            brush.Ring(place, 0, 10, 0, 1, Look.Ink);
            brush.Ring(place, 0, 6, 0, 1, i < charges.Count ? Look.Gold : Look.Empty);
        }
    }
}

/// Whoever plays with keys needs no large buttons over the fight: they shrink into their corner until a finger or the mouse
/// wants them.
sealed class StepsBackForKeys : Component
{
    const float Small = 0.62f, Pale = 0.72f, Patience = 1.5f, MouseReach = 420;

    CanvasGroup group = null!;
    Vector2 lastPointer;
    float sinceMouse = Patience, size = 1;
    bool playsWithKeys;

    protected override void Awake() => group = Get<CanvasGroup>();

    protected override void Update()
    {
        var fingers = App.Input.Fingers;
        for (var i = 0; i < fingers.Count; i++)
            if (fingers[i].IsFromKeys) playsWithKeys = true;
            // Not while it is down: the button under it must not move away.
            else if (!fingers[i].IsDown) playsWithKeys = false;
        sinceMouse = IsMouseNear() ? 0 : sinceMouse + Time.RealDelta;
        var goal = playsWithKeys && sinceMouse > Patience ? Small : 1;
        if (size == goal) return;
        size = MathF.Abs(goal - size) < 0.005f ? goal : size + (goal - size) * MathF.Min(1, Time.RealDelta * 12);
        Node.Scale = new(size);
        group.alpha = float.Lerp(Pale, 1, (size - Small) / (1 - Small));
    }

    bool IsMouseNear()
    {
        var pointer = App.Input.Pointer;
        var hasMoved = pointer != lastPointer;
        lastPointer = pointer;
        return hasMoved && Vector2.Distance(pointer, Node.WorldPosition) < MouseReach * Node.Parent!.WorldScale.Y;
    }
}

/// Keys push the stick far enough to run and not so far that it counts as a swipe, whatever the window's shape.
sealed class StickKeys : Component
{
    SteeredByKeys keys = null!;

    protected override void Awake() => keys = Get<SteeredByKeys>();
    protected override void Update() => keys.reach = GlobalSettings.pressError * 1.6f / Node.WorldScale.Y;
}

/// The ring that the stick's knob moves in, with a mark for each way.
sealed class StickSocket : Graphic
{
    static readonly Color Line = Color.Parse("#fff6e080"), Ground = Color.Parse("#1b102b40");

    public StickSocket() => catchesTouches = false;

    protected override void Draw(Brush brush)
    {
        var (middle, radius) = (Node.Rect!.Center, Node.Rect.Size.X / 2);
        brush.Ring(middle, 0, radius, 0, 1, Ground);
        brush.Ring(middle, radius - 4, radius, 0, 1, Line);
        Span<Vector2> arrow = stackalloc Vector2[3];
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            var (outward, side) = (new Vector2(cos, sin), new Vector2(-sin, cos));
            arrow[0] = middle + outward * (radius - 12);
            arrow[1] = middle + outward * (radius - 26) - side * 11;
            arrow[2] = middle + outward * (radius - 26) + side * 11;
            brush.Shape(arrow, Line);
        }
    }
}

/// Two arrows that swing apart: a burst can be turned round.
sealed class TurnArrows : Graphic
{
    public TurnArrows() => catchesTouches = false;

    protected override void Draw(Brush brush)
    {
        var middle = Node.Rect!.Center;
        var reach = Node.Rect.Size.X / 2 + 8 * MathF.Sin((float)Time.RealNow * 8);
        Span<Vector2> arrow = stackalloc Vector2[3];
        for (var side = -1; side <= 1; side += 2)
        {
            arrow[0] = middle + new Vector2(side * reach, 0);
            arrow[1] = middle + new Vector2(side * (reach - 30), 22);
            arrow[2] = middle + new Vector2(side * (reach - 30), -22);
            brush.Shape(arrow, Look.Gold);
        }
    }
}

sealed class TouchRing : Graphic
{
    public float width = 4;

    public TouchRing() => catchesTouches = false;

    protected override void Draw(Brush brush)
    {
        var radius = Node.Rect!.Size.X / 2;
        brush.Ring(Node.Rect.Center, radius - width, radius, 0, 1, Look.Words.Fade(0.8f));
    }
}

/// Thin where the finger came down, broad where it left.
sealed class SwipeStroke : Graphic
{
    public SwipeStroke() => catchesTouches = false;

    protected override void Draw(Brush brush)
    {
        var (length, half) = (Node.Rect!.Size.X, Node.Rect.Size.Y / 2);
        ReadOnlySpan<Vector2> body = [new(0, 1), new(length - half * 1.6f, half * 0.6f), new(length - half * 1.6f, -half * 0.6f),
            new(0, -1)];
        ReadOnlySpan<Vector2> head = [new(length, 0), new(length - half * 1.8f, -half), new(length - half * 1.8f, half)];
        brush.Shape(body, Look.Energy.Fade(0.7f));
        brush.Shape(head, Look.Words.Fade(0.9f));
    }
}
