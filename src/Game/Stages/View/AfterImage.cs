using System.Numerics;
using Tolvane.Core;
using Tolvane.Core.Helpers;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Puppets;

namespace Tolvane.Stages.View;

/// One fading copy.
public sealed class AfterImage : ObservableMonoBehavior
{
    public float timeToLive = 1;
    public ShapeCurve alphaOverTimeCurve = ShapeCurve.Straight;

    float currentTime;
    PuppetRenderer body = null!;

    /// Shows it at that place, frozen in one frame of a clip.
    public void SetAfterImage(float timeToLive, ShapeCurve alphaOverTimeCurve, Clip clip, float frame, Vector2 position)
    {
        this.timeToLive = timeToLive;
        this.alphaOverTimeCurve = alphaOverTimeCurve;
        Node.WorldPosition = position;
        Node.IsActive = true;
        body = Get<PuppetRenderer>();
        body.Show(clip, frame);
        Fade();
    }

    protected override void Update()
    {
        currentTime += Time.Delta;
        if (currentTime < timeToLive) Fade();
        else Node.Destroy();
    }

    void Fade() => body.opacity = alphaOverTimeCurve.Evaluate(currentTime / timeToLive);
}
