using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus;

/// The toast: one short line that slides in over everything and goes by itself.
public sealed class Notif : Component, IOutlivesRestart
{
    const float SecondsToNotice = 1.2f, SecondsToReadLetter = 0.05f;

    public Animator notifAnimator = null!;
    public Text notifText = null!;
    public Image notifIcon = null!;

    public static Notif? instance => App.Current.Single<Notif>();

    protected override void Awake() => BecomePersistentSingle<Notif>();

    public static void Tell(string term) => Show(LocalizationTermConstants.GetLocalized(term));
    public static void Tell(string term, float seconds) => Show(LocalizationTermConstants.GetLocalized(term), seconds);

    /// For as long as it takes to read.
    public static void Show(string message) => Show(message, ReadingTime(message));
    public static void Show(string message, float seconds) => Show(message, null, seconds);

    public static void Show(string message, Picture? icon, float seconds)
    {
        if (instance is not { } toast) return;
        // A new message slides in afresh; the same one just stays.
        if (toast.notifText.Content != message) toast.Hide();
        toast.notifText.Content = message;
        toast.notifIcon.picture = icon;
        toast.notifIcon.Node.IsActive = icon != null;
        toast.StartRoutine(toast.IEShow(seconds));
    }

    public static float ReadingTime(string message) => SecondsToNotice + message.Length * SecondsToReadLetter;

    public void Hide() => notifAnimator.Set("visible", false);

    IEnumerator<Wait> IEShow(float seconds)
    {
        Cancel(Hide);
        yield return Wait.EndOfFrame;
        Call(Hide, seconds);
        notifAnimator.Set("visible", true);
    }
}
