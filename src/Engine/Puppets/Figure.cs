namespace Tolvane.Engine.Puppets;

/// A fighter, creature or thing that moves: its build and all it can play, without any pixels.
public sealed class Figure
{
    readonly Dictionary<string, Clip> clips;
    readonly Dictionary<string, Pose> poses;

    Figure(string name, Skeleton skeleton, Dictionary<string, Clip> clips, Dictionary<string, Pose> poses) =>
        (Name, Skeleton, this.clips, this.poses) = (name, skeleton, clips, poses);

    public string Name { get; }
    public Skeleton Skeleton { get; }
    public IReadOnlyCollection<Clip> Clips => clips.Values;

    public Clip? FindClip(string name) => clips.GetValueOrDefault(name);
    public Pose? FindPose(string name) => poses.GetValueOrDefault(name);

    public Clip Clip(string name) => FindClip(name) ?? throw new KeyNotFoundException($"{Name} has no clip \"{name}\"");

    /// The name is a path below the art folder; a bare name is a fighter. Fighters play the clips that all two-legged
    /// figures share, with their own on top; other folders share none.
    public static Figure Load(string artFolder, string name)
    {
        var path = Path.Combine(artFolder, name.Contains('/') ? name : $"fighters/{name}");
        var skeleton = new Skeleton($"{path}.svg");
        var text = new ClipText();
        if (path.Contains("fighters")) text.Read(Path.Combine(artFolder, "clips/humanoid.clips"));
        var own = $"{path}.clips";
        if (File.Exists(own)) text.Read(own);
        var reader = new ClipReader(text, skeleton, own);
        return new(name, skeleton, reader.ReadClips(), reader.Poses);
    }
}
