using System.Numerics;

namespace Tolvane.Engine.Sound;

/// Plays sounds for its node: a clip of its own, and others once over it. It falls silent when the node is switched off.
public class SoundSource : Component
{
    /// Begins to play whenever it is switched on.
    public bool playsWhenEnabled;

    /// Begins where its clip broke off last, so that a song goes on from scene to scene.
    public bool goesOn;

    /// Heard from where the node stands on the screen, and more quietly from outside it.
    public bool isPlaced;

    [Authored] SoundClip? clip;
    [Authored] float volume = 1;
    [Authored] bool isMuted, loops;
    SoundChannel? channel;

    public SoundClip? Clip
    {
        get => clip;
        set
        {
            clip = value;
            if (channel != null) channel.Clip = value;
        }
    }

    public float Volume
    {
        get => volume;
        set
        {
            volume = value;
            if (channel != null) channel.Volume = value;
        }
    }

    public bool IsMuted
    {
        get => isMuted;
        set
        {
            isMuted = value;
            if (channel != null) channel.IsMuted = value;
        }
    }

    public bool Loops
    {
        get => loops;
        set
        {
            loops = value;
            if (channel != null) channel.Loops = value;
        }
    }

    /// False while paused.
    public bool IsPlaying => channel is { IsPlaying: true };

    protected internal override void Awake() =>
        channel = new SoundChannel(App.Mixer) { Clip = clip, Volume = volume, IsMuted = isMuted, Loops = loops };

    protected internal override void OnEnable()
    {
        Place();
        if (playsWhenEnabled) Play();
    }

    protected internal override void LateUpdate() => Place();

    protected internal override void OnDisable() => Stop();

    /// Starts the clip anew, unless it goes on. A source that is switched off stays silent.
    public void Play()
    {
        if (channel == null || !Node.IsActiveInTree) return;
        channel.Play(goesOn);
    }

    /// Plays a sound over whatever else sounds here, heard from a place in the world if one is given.
    public void PlayOnce(SoundClip? sound, float scale = 1, Vector2? at = null)
    {
        if (sound == null || channel == null || !Node.IsActiveInTree) return;
        Place();
        channel.PlayOnce(sound, scale, at is { } place ? SideOf(place) : 0);
    }

    public void Stop() => channel?.Stop();

    public void Pause() => channel?.Pause();

    public void Resume() => channel?.Resume();

    void Place()
    {
        if (isPlaced && channel != null) channel.Side = SideOf(Node.WorldPosition);
    }

    float SideOf(Vector2 place) => App.SceneDrawer.Camera is { } camera ? 2 * camera.WorldToViewport(place).X - 1 : 0;
}
