using System.Globalization;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Interface;

namespace Tolvane.Interface;

/// <summary>A button that counts down to a time on the clock and can be used from then on.</summary>
public sealed class CoolingDownButton : Component
{
    const string DoneFlag = "isCdDone";

    /// <summary>`cooldownImage` is shown during the cooldown, and `activeImage` at all other times.</summary>
    public SceneNode? cooldownImage;
    public SceneNode? activeImage;
    public Text? cooldownText;

    /// <summary>The format of the remaining time. Its arguments are hours, minutes and seconds; whole days are not shown.</summary>
    public string format = "{0:0}:{1:00}:{2:00}";
    public bool autoInteractable = true;
    public bool animateOnCD;
    public Animator? cdAnimation;

    long shownSeconds = -1;

    public DateTime cooldownTime { get; private set; }

    protected override void Update()
    {
        var now = App.Clock.Now;
        var isCooling = cooldownTime > now;
        cooldownImage?.IsActive = isCooling;
        activeImage?.IsActive = !isCooling;
        ShowRemaining(isCooling ? cooldownTime - now : TimeSpan.Zero);
        if (autoInteractable) SetInteractable(!isCooling);
        if (animateOnCD && !isCooling) PlayCDAnimation();
    }

    public void SetCooldownTime(DateTime dateTime)
    {
        cooldownTime = dateTime;
        if (animateOnCD) cdAnimation!.Set(DoneFlag, false);
    }

    public void SetInteractable(bool isInteractable) => Get<Button>().Interactable = isInteractable;
    public void PlayCDAnimation() => cdAnimation!.Set(DoneFlag, true);

    void ShowRemaining(TimeSpan remaining)
    {
        var seconds = (long)remaining.TotalSeconds;
        if (cooldownText == null || seconds == shownSeconds) return;
        shownSeconds = seconds;
        cooldownText.Content = string.Format(CultureInfo.InvariantCulture, format, remaining.Hours, remaining.Minutes, remaining.Seconds);
    }
}
