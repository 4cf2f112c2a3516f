using System.Numerics;
using Tolvane.Brawlers;
using Tolvane.Content.Autoplay;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Input;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Stages;
using Tolvane.Stages.Screens;
using Tolvane.Tests.Framework;
using Tolvane.Tutorial;

namespace Tolvane.Tests.Tutorial;

/// A new player who starts at the title with an empty data folder and does what the screen says, with real touches and keys.
sealed class Newcomer : IDisposable
{
    /// What a menu offers him, most wanted first.
    static readonly string[] Ways =
    [
        "CONTINUE_RUN_NO", "FIGHT_ANYWAY", "GACHA_SKIP", "CLAIM", "NEXT STAGE", "MAP", "CONTINUE", "close announcement", "close", "back",
        "PLAY", "BAR_PLAY",
    ];

    readonly TemporaryFolder folder = new();
    readonly bool usesKeys;
    double idleSince;

    public Newcomer(bool usesKeys = false, string scene = GameStart.FirstScene)
    {
        this.usesKeys = usesKeys;
        Game = new RunningGame(folder.Path).Open(scene);
    }

    public RunningGame Game { get; private set; }
    public App App => Game.App;

    /// Every line and prompt that he has seen, in order.
    public List<string> Seen { get; } = [];

    /// The fights of the story are won for him as soon as they begin. Otherwise the bot plays them.
    public bool IsCarried { get; init; }

    public string? Line => DialogueBox.instance is { IsVisible: true, currentDialogue.data.term: var term } ? term : null;
    public string? Prompt => Shown<Graphic>().Select(static graphic => graphic.Node.Name).FirstOrDefault(static name => name.EndsWith(" prompt"));
    public Button? Highlighted => Reachable().FirstOrDefault(static button => button.Node.Path.Contains("/tutorial highlight/"));
    public static bool IsInPrologue => Stage.instance is { isComplete: false } && GameManager.GetSelectedStageInfo()!.isTutorial;

    public void Dispose()
    {
        Game.Dispose();
        folder.Dispose();
    }

    public void Restart()
    {
        Game.Dispose();
        Game = new RunningGame(folder.Path).Open();
        idleSince = 0;
    }

    public void PlayUntil(Func<bool> isReached, Action? beforeEachMove = null)
    {
        for (var move = 0; GameManager.instance == null || !isReached(); move++)
        {
            Assert.True(move < 6000 && App.Log.FaultCount == 0, $"stuck in {App.Scenes.Active.Name} after {string.Join(", ", Seen.TakeLast(4))} with "
                + $"{string.Join(", ", Reachable().Select(static button => button.Node.Name))}\n{string.Join('\n', Game.Lines.TakeLast(8))}");
            if ((Line ?? Prompt) is { } news && Seen.LastOrDefault() != news) Seen.Add(news);
            beforeEachMove?.Invoke();
            Move();
            Game.Run(0.1);
        }
    }

    public IEnumerable<Button> Reachable() =>
        Shown<Button>().Where(button => button.IsInteractable && App.Interface.FindAt(Middle(button.Node))?.FindUpwards<Button>() == button);

    public void Tap(Vector2 at, Vector2 by = default, double seconds = 0.03)
    {
        App.Input.Press(Inputs.Mouse, at);
        Game.Run(0.01);
        App.Input.Move(Inputs.Mouse, at + by);
        Game.Run(seconds);
        App.Input.Release(Inputs.Mouse);
        Game.Run(0.01);
    }

    public void Press(Key key, double seconds = 0.03)
    {
        App.Input.KeyDown(key);
        Game.Run(seconds);
        App.Input.KeyUp(key);
        Game.Run(0.01);
    }

    public static Vector2 Middle(SceneNode node) => node.ToWorld(node.Rect!.Center);

    IEnumerable<T> Shown<T>() where T : Component => App.All<T>().Where(static one => UserInterface.IsShown(one.Node));

    void Move()
    {
        if (LoadingScreen.IsVisible || !App.Interface.TakesInput) idleSince = App.Time.RealNow;
        else if (Line != null) Listen();
        else if (IsInPrologue) Fight();
        else if (Stage.instance is { isComplete: false } stage) Win(stage);
        else UseMenu();
    }

    void Listen()
    {
        idleSince = App.Time.RealNow;
        if (!DialogueBox.instance!.isClickable && Highlighted == null) return;
        if (usesKeys) Press(Key.Enter);
        else Tap(Highlighted is { } control ? Middle(control.Node) : App.Screen.Size / 2);
    }

    void Win(Stage stage)
    {
        if (PlayerCharacterContainer.currentPlayer is not { } player) return;
        if (IsCarried) stage.CheckComplete();
        else if (player.Find<BattleBot>() == null) player.Node.Add(new BattleBot { skill = 1 });
        else Game.Run(1);
    }

    /// He looks at a screen for a moment before he goes on.
    void UseMenu()
    {
        var buttons = Reachable().ToList();
        var way = Ways.Select(name => buttons.Find(button => button.Node.Name == name)).OfType<Button>().FirstOrDefault();
        if (App.Time.RealNow < idleSince + (way?.Node.Name is "PLAY" or "BAR_PLAY" or "back" or "close" ? 2 : 0.3)) return;
        if (way != null) Tap(Middle(way.Node));
        else Press(Key.Enter);
        idleSince = App.Time.RealNow;
    }

    void Fight()
    {
        if (PlayerCharacterContainer.currentPlayer is not { } player) return;
        switch (Prompt)
        {
            case "roll prompt" when usesKeys: Press(Key.Space); return;
            case "roll prompt": Tap(App.Screen.Size / 2, new(-GlobalSettings.minSwipeDistance * 1.5f, 0)); return;
            case "jump prompt": Use(Key.K, "jump"); return;
            case "charge prompt": Use(Key.L, "charge"); return;
            case "burst prompt": Use(Key.U, "burst"); return;
        }
        var here = player.Node.WorldPosition;
        var foe = App.All<Enemy>().Where(static enemy => enemy.Node.IsActiveInTree && !enemy.action.isDead)
            .MinBy(enemy => Vector2.Distance(enemy.Node.WorldPosition, here));
        var way = foe?.Node.WorldPosition - here ?? new(9, 0);
        if (MathF.Abs(way.Y) > 0.3f) Steer(new(0, MathF.Sign(way.Y)));
        else if (MathF.Abs(way.X) > 1.3f || way.X < 0 != player.isFlipped) Steer(new(MathF.Sign(way.X), 0));
        else Use(Key.J, "strike");
    }

    void Use(Key key, string button)
    {
        if (usesKeys) Press(key);
        else Tap(Middle(App.Find<BattleScreenMenu>()!.Node.FindChild($"right/{button}")!));
    }

    void Steer(Vector2 direction)
    {
        if (usesKeys) Press(direction.X > 0 ? Key.D : direction.X < 0 ? Key.A : direction.Y > 0 ? Key.W : Key.S, 0.25);
        else Tap(App.Screen.Size / 2, direction * GlobalSettings.pressError * 1.6f, 0.25);
    }
}
