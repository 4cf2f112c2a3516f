using Tolvane.Engine.Puppets;

namespace Tolvane.Engine.Animation;

/// Shows a puppet at the node's place.
public sealed class PuppetRenderer : Component
{
    [Authored] Rig? rig;

    Puppet? puppet;
    Clip? clip;
    float frame, seconds;
    bool isStale;

    /// The figure in its colours.
    public Rig? Rig
    {
        get => rig;
        set
        {
            if (rig == value) return;
            if (rig?.Figure != value?.Figure) puppet = null;
            rig = value;
        }
    }

    public Figure? Figure => rig?.Figure;

    /// Its bones are where the last animation put them. They are only worked out when somebody looks.
    public Puppet? Puppet
    {
        get
        {
            if (rig == null) return null;
            puppet ??= new(rig.Figure);
            if (!isStale) return puppet;
            isStale = false;
            if (clip != null) puppet.Show(clip, frame, seconds);
            seconds = 0;
            return puppet;
        }
    }

    public void Show(Clip clip, float frame, float seconds = 0)
    {
        (this.clip, this.frame) = (clip, frame);
        this.seconds += seconds;
        isStale = true;
    }
}
