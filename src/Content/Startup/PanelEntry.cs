using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Content.Startup;

/// A panel as the game builds it, and what opens and fills it when it is shown alone.
/// For a panel that is a lasting object, `Build` gives its living node.
public sealed record PanelEntry(string Name, Func<SceneNode> Build, Action<SceneNode>? ShowSample = null)
{
    /// How long after its sample it is looked at.
    public float Seconds { get; init; } = 1.5f;

    /// What stands behind it when it is shown alone; the night of the menus unless it is set.
    public Func<IEnumerable<SceneNode>>? Behind { get; init; }

    /// It exists only with `--dev`, and the scene "dev" lists it.
    public bool IsForDevelopers { get; init; }

    /// All links of this component must be set, the optional ones too.
    public Type? Presenter { get; init; }

    /// Fields that are left empty on purpose.
    public string[] Unlinked { get; init; } = [];

    /// The sample gets the panel's presenter, after that has started.
    public static PanelEntry Of<T>(string name, Func<SceneNode> build, Action<T> showSample) where T : class => new(name, build, panel =>
    {
        panel.Bind<T>(out var presenter);
        showSample(presenter);
    })
    {
        Presenter = typeof(T),
    };

    public SceneEntry Scene => new(Name, BuildAlone);

    IEnumerable<SceneNode> BuildAlone()
    {
        var panel = Build();
        var hasCanvas = panel.FindDownwards<Canvas>(includeInactive: true) != null;
        SceneNode[] own = panel.Scene != null ? [] : [hasCanvas ? panel : Ui.Page("canvas", panel)];
        return
        [
            .. Behind?.Invoke() ?? [Ui.Camera(), Ui.Page("ground", Ui.Night()).Set<Canvas>(static canvas => canvas.order = -100)],
            .. own,
            new SceneNode("sample").With(new PanelSample { panel = panel, show = ShowSample }),
        ];
    }
}

/// Opens a panel that is shown alone, one frame after it has started.
public sealed class PanelSample : Component
{
    public SceneNode panel = null!;
    public Action<SceneNode>? show;

    protected override void Start()
    {
        panel.IsActive = true;
        StartRoutine(Show());
    }

    IEnumerator<Wait> Show()
    {
        yield return Wait.Frame;
        show?.Invoke(panel);
    }
}
