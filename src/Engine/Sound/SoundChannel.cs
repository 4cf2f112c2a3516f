namespace Tolvane.Engine.Sound;

/// A place that sounds come from: plays one clip of its own, which can be changed while it runs, and any number of others over it.
public sealed class SoundChannel(Mixer mixer)
{
    int voices;

    public SoundClip? Clip { get; set; }
    public float Volume { get; set; } = 1;
    public bool IsMuted { get; set; }
    public bool Loops { get; set; }

    /// Where on the screen: -1 is its left edge, 1 its right one.
    public float Side { get; set; }

    public bool IsPaused { get; private set; }
    public bool IsPlaying => voices > 0 && !IsPaused;

    internal float Gain => IsMuted ? 0 : Volume;

    /// Starts the clip anew, or where it broke off last, whoever played it.
    public void Play(bool goesOn = false)
    {
        IsPaused = false;
        if (Clip != null) mixer.PlayMain(this, Clip, goesOn);
    }

    public void PlayOnce(SoundClip clip, float volume = 1, float side = 0) => mixer.Play(clip, volume, side, channel: this);

    /// Ends all that sounds here.
    public void Stop()
    {
        IsPaused = false;
        mixer.Stop(this);
    }

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    internal void CountVoice(int change) => voices += change;
}
