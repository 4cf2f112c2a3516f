using System.Numerics;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.DevScenes;

/// Every widget of the kit on one screen, to look at and to play with.
static class Widgets
{
    static readonly string[] Icons =
    [
        "gold", "gems", "energy", "ticket", "caps", "petCaps", "orbs", "food", "gift", "heart", "lock", "star", "starHard", "starEmpty", "check", "new", "clock",
        "info", "skull", "power", "speed", "tech", "noElement", "home", "shop", "brawlers", "pets", "quests", "map", "trophy", "mail", "video", "camera",
        "back", "close", "pause", "play", "fast", "plus", "minus", "left", "right", "up", "down", "refresh", "settings", "sound", "soundOff", "music",
    ];

    public static IEnumerable<SceneNode> Build()
    {
        yield return new("camera") { Components = { new Camera() } };
        var content = new SceneNode("content")
        {
            Rect = new() { AnchorMin = new(0, 1), AnchorMax = Vector2.One, Pivot = new(0.5f, 1) },
            Components = { new Grid { cell = new(400, 290), gap = new(14, 14), padding = new(12, 16, 12, 20), alignment = new(0.5f, 1) }, new ContentFitter() },
        };
        foreach (var section in Sections()) content.Children.Add(section);
        var list = Ui.BelowHeader("list");
        foreach (var part in new Component[] { new Image(), new Mask(), new ScrollArea { content = content } }) list.Components.Add(part);
        list.Children.Add(content);

        var exhibition = new Exhibition();
        exhibition.popUp = Ui.PopUp("BUY MORE ENERGY?", "Your brawlers are tired. Refill all <color=#2fe6d2>30</color> <sprite=energy> for <color=#ff6fa8>50</color> <sprite=gems> and go on at once.",
            [Ui.Button("NO, THANKS", Look.QuietTone, exhibition.ClosePopUp, 210), Ui.Button("REFILL", Look.GoldTone, exhibition.Buy, 210, icon: "energy")], exhibition.ClosePopUp);
        exhibition.toast = Ui.Toast("ENERGY REFILLED", "energy");
        exhibition.loading = Ui.Loading("LOADING", "Hold the strike button to charge a blow that breaks every guard.");
        exhibition.gold = Ui.Pill("gold", 12450, exhibition.OpenPopUp);
        foreach (var node in new[] { exhibition.popUp, exhibition.toast, exhibition.loading }) node.IsActive = false;

        yield return new("widgets")
        {
            Components = { new Canvas(), new MenuBackground(), exhibition },
            Children = { list, Ui.Header("WIDGETS", exhibition.Load, exhibition.gold, Ui.Pill("gems", 380), Ui.Pill("energy", 24)) },
        };
        yield return new("popUps") { Components = { new Canvas { layer = CanvasLayer.PopUps } }, Children = { exhibition.popUp } };
        yield return new("toasts") { Components = { new Canvas { layer = CanvasLayer.Toasts } }, Children = { exhibition.toast } };
        yield return new("overlay") { Components = { new Canvas { layer = CanvasLayer.Overlay } }, Children = { exhibition.loading } };
    }

    /// Shows what comes and goes, one after the other, until somebody touches the screen.
    sealed class Exhibition : Component
    {
        public SceneNode popUp = null!, toast = null!, loading = null!, gold = null!;

        protected override void Start() => StartRoutine(Tour());

        protected override void Update()
        {
            if (App.Input.IsAnyFingerDown || App.Input.Wheel != 0) StopRoutines(Tour);
        }

        IEnumerator<Wait> Tour()
        {
            yield return Wait.Seconds(2);
            OpenPopUp();
            yield return Wait.Seconds(2);
            Buy();
            yield return Wait.Seconds(3);
            Load();
        }

        public void OpenPopUp() => popUp.IsActive = true;

        public void ClosePopUp() => Ui.Close(popUp);

        public void Buy()
        {
            ClosePopUp();
            gold.FindDownwards<CountingText>()!.CountTo(11950);
            toast.IsActive = true;
            Call(HideToast, 2);
        }

        void HideToast() => toast.Get<Entrance>().Leave();

        public void Load() => StartRoutine(FillBar());

        IEnumerator<Wait> FillBar()
        {
            var bar = loading.FindDownwards<Gauge>(includeInactive: true)!;
            bar.SetAtOnce(0);
            loading.IsActive = true;
            for (; bar.Value < 1; bar.Value += Time.Delta / 2) yield return Wait.Frame;
            loading.IsActive = false;
        }
    }

    static IEnumerable<SceneNode> Sections()
    {
        yield return Section("BUTTONS",
            At(0, 60, Ui.Button("LEVEL UP", Look.GoldTone, price: "900 GOLD", width: 250)),
            At(-95, -20, Ui.Button("PETS", Look.TealTone, width: 160, height: 60)),
            At(85, -20, Ui.Button("FIGHT!", Look.HotTone, width: 180, height: 60, icon: "brawlers")),
            At(-110, -92, Ui.IconButton("settings")),
            At(-35, -92, Ui.IconButton("close", Look.HotTone)),
            At(85, -92, Off(Ui.Button("LOCKED", Look.GoldTone, width: 150, height: 56))));

        var group = new ToggleGroup();
        var tabs = Section("TABS AND SWITCHES",
            At(-118, 60, Ui.Tab("BRAWLERS", group, true, width: 130)),
            At(0, 60, Ui.Tab("PETS", group, width: 120)),
            At(112, 60, Ui.Tab("ITEMS", group, width: 120)),
            At(-110, -8, Ui.Switch(true)),
            At(0, -8, Ui.Switch(false)),
            At(0, -70, Ui.Slider(0.6f, width: 320)));
        tabs.Components.Add(group);
        yield return tabs;

        yield return Section("BARS",
            At(0, 62, Ui.Bar(Look.GoldTone, 0.72f, 340, 30, 6)),
            At(-20, 24, Ui.Bar(Look.EnergyTone, 0.5f, 300, 18)),
            At(-26, -6, Ui.Bar(Look.PinkTone, 0.85f, 300, 18)),
            At(-80, -56, Ui.Pill("caps", 57, () => { })),
            At(100, -56, Ui.Pill("orbs", 1200)),
            At(-90, -106, Ui.Pill("ticket", 3)));

        yield return Section("ROWS",
            At(0, 48, Ui.ListRow("quests", "FIRST BLOOD", "Defeat 20 enemies with kicks", Ui.Button("GET", Look.GoldTone, width: 96, height: 48), 372)),
            At(0, -38, Ui.ListRow("gift", "DAILY GIFT", "Comes back in 3 h 20 min", Off(Ui.Button("WAIT", Look.GoldTone, width: 96, height: 48)), 372)));

        yield return Section("CARDS",
            At(-122, -14, Ui.Card(Ui.Sign("power", 76), "TEYAN", Look.TealTone, 3, 5)),
            At(4, -14, Ui.Card(Ui.Sign("speed", 76), "DIVUZ", Look.GoldTone, 1, 5)),
            At(130, -14, Off(Ui.Card(Ui.Sign("lock", 70), "???", Look.QuietTone, 0, 5))));

        var icons = new SceneNode("icons") { Rect = Ui.Inside(20, 44, 24, 12), Components = { new Grid { cell = new(36), gap = new(3) } } };
        foreach (var icon in Icons) icons.Children.Add(Ui.Sign(icon, 36));
        yield return Section("ICONS", icons);

        var strike = Ui.RoundButton("energy", Look.HotTone, 132);
        strike.Get<RoundPlate>().ring = 0.7f;
        var charge = Ui.RoundButton("brawlers", Look.GoldTone);
        charge.Get<RoundPlate>().cooldown = 0.3f;
        yield return Section("BATTLE AND FIELDS",
            At(-96, 28, strike),
            At(24, 44, charge),
            At(118, 4, Ui.RoundButton("refresh", Look.VioletTone, 76)),
            At(-4, -88, Ui.Field("Your name")));

        yield return Section("WORDS",
            At(0, 66, Box(360, 36, Ui.Title("ÀÉÎÕÜ ÇŞŁØÑ ŽŠ", 34, Across.Left))),
            At(0, -38, Box(360, 150, Ui.Words("Costs <color=#ffd23f>900</color> <sprite=gold> and <color=#2fe6d2>5</color> <sprite=energy>. Überraschung! "
                + "¿Qué pasa, señor? Ça va être génial, łódź, čeština, İstanbul. A longer text wraps by itself and stays readable in small print.", 17))));
    }

    static SceneNode Section(string title, params SceneNode[] content)
    {
        var heading = Ui.Title(title, 22, Across.Left, Look.Gold);
        heading.Rect = new() { AnchorMin = new(0, 1), AnchorMax = Vector2.One, Pivot = new(0.5f, 1), AnchoredPosition = new(14, -10), SizeDelta = new(-50, 26) };
        var panel = Ui.Panel(400, 290, heading);
        foreach (var node in content) panel.Children.Add(node);
        return panel;
    }

    static SceneNode At(float x, float y, SceneNode node)
    {
        node.Rect!.AnchoredPosition = new(x, y - 10);
        return node;
    }

    static SceneNode Box(float width, float height, SceneNode child) => new("box") { Rect = Ui.Sized(width, height), Children = { child } };

    static SceneNode Off(SceneNode node)
    {
        node.Get<Control>().Interactable = false;
        return node;
    }
}
