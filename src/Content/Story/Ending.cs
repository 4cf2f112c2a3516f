using System.Numerics;
using Tolvane.Content.Dialogues;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Engine.Tweens;
using Tolvane.Menus;
using Tolvane.Tutorial;
using static Tolvane.Content.Dialogues.Speakers;

namespace Tolvane.Content.Story;

/// The last scene, on the overworld after the last stage: the town hears the song out and sleeps, and Lola pulls the plug.
public sealed class Ending : PopUpMenu
{
    /// So that a player who hurries through the lines still sees the last words.
    const float CurtainSeconds = 1.7f;

    public SceneNode panel = null!, notes = null!, score = null!, snores = null!, lights = null!, plug = null!, curtain = null!, leave = null!;
    public FigureImage singer = null!;
    public FigureImage[] audience = [];
    public Dialogue firstLine = null!;

    public override void Show()
    {
        panel.IsActive = true;
        firstLine.StartThisDialogue();
    }

    /// Stored only now, so that quitting in the middle does not lose the ending.
    public override void Close()
    {
        VariableManager.SetFlag(StoryFeature.EndingVariable);
        Motion.Close(panel);
        base.Close();
    }

    public void Sing()
    {
        singer.motion = "specialLoop";
        notes.IsActive = true;
        Ui.PlaySound("karaoke-chorus");
    }

    public void AwaitScore()
    {
        singer.motion = "idle";
        notes.IsActive = false;
    }

    public void Applaud()
    {
        foreach (var listener in audience) listener.motion = "poster";
        singer.motion = "poster";
        score.IsActive = true;
        Ui.PlaySound("perfect-score");
    }

    public void FallAsleep()
    {
        foreach (var listener in audience) listener.motion = "sleep";
        singer.motion = "sleep";
        notes.IsActive = false;
        score.IsActive = false;
        snores.IsActive = true;
        Ui.PlaySound("snore");
    }

    /// A skip comes straight here.
    public void PullPlug()
    {
        if (!snores.IsActive) FallAsleep();
        plug.Tween(Ease.Back).SlideTo(plug.Rect!.AnchoredPosition + new Vector2(26, -10), 0.25f);
        lights.IsActive = false;
        curtain.IsActive = true;
        Ui.PlaySound("power-down");
        Call(OfferToLeave, CurtainSeconds);
    }

    void OfferToLeave() => leave.IsActive = true;
}

/// Runs a step of a scene from one of its lines.
sealed class Cue : DialogueEvent
{
    public Action step = null!;

    public override void ActivateEvent() => step();
}

static class EndingPanel
{
    const float Floor = 440, SingerX = 655;

    static readonly (string Figure, float X)[] Audience =
        [("viraz", 320), ("divuz", 415), ("teyan", 515), ("zidud-u", 815), ("virevuv", 925), ("dod-ururez", 1020)];

    public static SceneNode Build()
    {
        var ending = new Ending();
        var listeners = Audience.Select(static (one, place) =>
            Ui.Figure(one.Figure, 0.4f, "bust", facesLeft: one.X > 640).At(one.X, Floor, 0, 0).With(InFront(place, Floor))).ToArray();
        ending.audience = [.. listeners.Select(static listener => listener.Get<FigureImage>())];
        return Ui.Layer(ending).Named("ending").Holding(
            Lines(ending),
            Ui.Shade("#150c34").Hidden().Bind(out ending.panel).Holding(
                Ui.Box("street", 1120, 720).Placed(Spot.Middle(0, 0), Spot.Middle(-95, -60)).Holding(
                    Ui.Art("story/sky").At(-900, -900, 2920, 1300),
                    Ui.Art("skylines/stars").At(-80, -40, 1280, 330),
                    Ui.Art("skylines/moon").At(900, 20, 170, 170),
                    Ui.Art("story/roofs").At(-400, 190, 1920, 214),
                    Ui.Slab(Tone.Of("#4a3478", "#2c1c54", "#2c1c54", "#150c34"), 0, 0).At(-900, 400, 2920, 500),
                    Ui.Art("story/bunting").At(-400, 40, 1920, 110),
                    Ui.Layer().Named("lights").Bind(out ending.lights).Holding(
                        Ui.Glow(Color.Parse("#ff6fa8")).At(300, 20, 710, 560),
                        Ui.Art("story/bulbs").At(-400, 40, 1920, 110)),
                    Ui.Layer(NearStage()).Named("snack bar").Holding(
                        Ui.Art("story/snackBar").At(-10, 150, 240, 270),
                        Ui.Portrait("portraits/lola", 0.62f, motion: "bust").At(22, 222, 156, 112),
                        Ui.Art("story/cord").At(226, 356, 440, 100).With(new UprightRect { upright = Ui.Pin(0, 1, 226, -356, 130, 100) })),
                    Ui.Layer().Named("audience").Holding(listeners),
                    Ui.Layer(NearStage()).Holding(Ui.Art("story/plug").At(186, 350, 50, 36).Bind(out ending.plug)),
                    Ui.Art("story/podium").At(565, Floor - 46, 180, 60),
                    Ui.Figure("d3000", 0.46f).At(SingerX, Floor - 38, 0, 0).Bind(out ending.singer),
                    Drifting("story/note", [560, 750, 620, 700], 230).Bind(out ending.notes),
                    Drifting("story/snore", [.. Audience.Select(static one => one.X), SingerX], 350, isOfAudience: true).Bind(out ending.snores),
                    Ui.Shout("100", 130, lower: Look.Gold).At(505, 50, 300, 140).Turned(6).Pops().Hidden().Bind(out ending.score)),
                Ui.Box("curtain", 640, 220).Placed(Spot.Middle(0, 236), Spot.Middle(0, 400)).Hidden().Bind(out ending.curtain).Holding(
                    Ui.Shout("ENDING TITLE", 76, lower: Look.Gold).At(0, 0, 640, 88).Pops(0.5f),
                    Ui.Sentence("ENDING GOOD NIGHT", 24).At(0, 86, 640, 40).Pops(0.9f),
                    Ui.MainButton("CONTINUE", ending.Close, 280, 72).Named("close ending").At(180, 138).OnEscape().Pops().Hidden()
                        .Bind(out ending.leave))));
    }

    /// An upright window is too narrow for one line: the audience stands before the stage, and the snack bar right beside it.
    static UprightRect InFront(int place, float y, float size = 0) => new()
    {
        upright = Ui.Pin(0, 1, SingerX + (place - (Audience.Length - 1) / 2f) * 100 - size / 2, size / 2 - y - 210, size, size),
    };

    static UprightRect NearStage() => new() { upright = Ui.Inside(310, 0, -310, 0) };

    static SceneNode Lines(Ending ending)
    {
        var skip = new FunctionCallEvent { myEvent = ending.PullPlug };
        Dialogue[] lines =
        [
            Talk.Say(Lola, "ENDING 1"),
            Talk.Say(D3000, "ENDING 2"),
            Talk.Say(Teyan, "ENDING 3").OnStart(new Cue { step = ending.Sing }),
            Talk.Say(Lola, "ENDING 4"),
            Talk.Say(D3000, "ENDING 5").OnStart(new Cue { step = ending.AwaitScore }),
            Talk.Say(Teyan, "ENDING 6").OnStart(new Cue { step = ending.Applaud }),
            Talk.Say(D3000, "ENDING 7"),
            Talk.Say(Lola, "ENDING 8").OnStart(new Cue { step = ending.FallAsleep }).OnEnd(new Cue { step = ending.PullPlug }),
        ];
        foreach (var line in lines) line.onSkipEvents = [skip];
        ending.firstLine = lines[0];
        return Talk.Chain("lines", lines).With(skip);
    }

    /// Signs that rise and fade over and over, one above each x; those of the audience move with it.
    static SceneNode Drifting(string picture, float[] places, float y, bool isOfAudience = false)
    {
        const float Size = 40;
        var signs = places.Select((x, index) =>
            Ui.Art(picture).At(x - Size / 2, y - Size / 2, Size, Size).With(new Drift { phase = index * 0.37f })).ToArray();
        for (var i = 0; isOfAudience && i < Audience.Length; i++) signs[i].With(InFront(i, y, Size));
        return Ui.Layer().Named("drifting").Hidden().Holding(signs);
    }
}

/// Lets its element rise, sway and fade in a loop.
sealed class Drift : Component, IDrawEffect
{
    const float Seconds = 2, Height = 90;

    public float phase;

    float Share => (float)((Time.RealNow / Seconds + phase) % 1);

    float IDrawEffect.Alpha => MathF.Sin(Share * MathF.PI);
    Matrix3x2 IDrawEffect.Transform => Matrix3x2.CreateTranslation(12 * MathF.Sin(Share * MathF.Tau), Height * Share);
}
