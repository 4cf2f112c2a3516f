namespace Tolvane.Engine.Tests.Animation;

public sealed class Note(string name) : Asset
{
    public int Plays;
    public string Text { get; } = name;
}

/// <summary>A component whose methods are called by the events of clips. It writes each call into the `Diary`.</summary>
public class Dancer : Component
{
    public Action<Dancer, string>? then;

    protected void Write(string what)
    {
        App.State<Diary>().Entries.Add(what);
        then?.Invoke(this, what);
    }

    void Step() => Write("step");
    public int Turn() { Write("turn"); return 1; }
    protected virtual void Bow() => Write("bow");
    void Wait(float beats) => Write(FormattableString.Invariant($"wait{beats}"));
    void Count(int to) => Write($"count{to}");
    void Sing(string line) => Write(line);
    void Play(Note note) => Write($"play{++note.Plays}");
    void Lift(SceneNode partner) => Write($"lift:{partner.Name}");
}

/// <summary>Inherits the private methods that clip events call, and overrides `Bow`.</summary>
public sealed class Soloist : Dancer
{
    protected override void Bow() => Write("deepBow");
}
