namespace Tolvane.Engine.Tests;

/// <summary>Records what happens in a tested game, one word for each event.</summary>
public sealed class Diary
{
    public List<string> Entries { get; } = [];

    /// <summary>Returns all entries since the last call.</summary>
    public string Read()
    {
        var text = string.Join(" ", Entries);
        Entries.Clear();
        return text;
    }
}

/// <summary>Writes every callback with its node's name into the `Diary`. With `then`, a test can do something inside a callback.</summary>
public class Recorder : Component
{
    public Action<Recorder, string>? then;
    public bool isQuiet;

    protected override void Awake() => Note("awake");
    protected override void OnEnable() => Note("on");
    protected override void Start() => Note("start");
    protected override void FixedUpdate() => Note("step");
    protected override void Update() => Note("update");
    protected override void LateUpdate() => Note("late");
    protected override void OnDisable() => Note(IsUnloading ? "off(unloading)" : "off");
    protected override void OnDestroy() => Note("end");

    public void Note(string what)
    {
        if (!isQuiet || what is not ("step" or "update" or "late")) App.State<Diary>().Entries.Add($"{Node.Name}.{what}");
        then?.Invoke(this, what);
    }
}

[Order(-1)]
public class EarlyRecorder : Recorder;
