using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Menus;

/// The toast: one short line that slides in over everything and goes by itself.
public sealed class Notif : Component, IOutlivesRestart
{
    const float SecondsToNotice = 1.2f, SecondsToReadLetter = 0.05f, SecondsBeforeTouch = 1;

    public Animator notifAnimator = null!;
    public Text notifText = null!;
    public Image notifIcon = null!;

    /// Where it slides in. It stands above the tabs while they can be pressed, and at the lower edge otherwise.
    public SceneNode place = null!;
    public float tabsHeight;

    bool waitsForTouch;

    public static Notif? instance => App.Current.Single<Notif>();

    protected override void Awake() => BecomePersistentSingle<Notif>();

    public static void Tell(string term) => Show(LocalizationTermConstants.GetLocalized(term));
    public static void Tell(string term, float seconds) => Show(LocalizationTermConstants.GetLocalized(term), seconds);

    /// For as long as it takes to read, or until the player goes on.
    public static void Show(string message, Picture? icon = null) =>
        Show(message, icon, SecondsToNotice + message.Length * SecondsToReadLetter, goesWithTouch: true);

    public static void Show(string message, float seconds) => Show(message, null, seconds);
    public static void Show(string message, Picture? icon, float seconds) => Show(message, icon, seconds, goesWithTouch: false);

    static void Show(string message, Picture? icon, float seconds, bool goesWithTouch)
    {
        if (instance is not { } toast) return;
        // A new message slides in afresh; the same one just stays.
        if (toast.notifText.Content != message) toast.Hide();
        toast.notifText.Content = message;
        toast.notifIcon.picture = icon;
        toast.notifIcon.Node.IsActive = icon != null;
        toast.StartRoutine(toast.IEShow(seconds, goesWithTouch));
    }

    protected override void Update()
    {
        if (waitsForTouch && App.Input.IsAnyFingerDown) Hide();
    }

    public void Hide()
    {
        waitsForTouch = false;
        notifAnimator.Set("visible", false);
    }

    void WaitForTouch() => waitsForTouch = true;

    bool AreTabsInReach() => OverworldMenu.instance is { } menu
        && App.Interface.FindAt(new(App.Screen.Size.X / 2, 1))?.FindUpwards<StateSwitch>() == menu.playButton;

    IEnumerator<Wait> IEShow(float seconds, bool goesWithTouch)
    {
        Cancel(Hide);
        Cancel(WaitForTouch);
        waitsForTouch = false;
        yield return Wait.EndOfFrame;
        Call(Hide, seconds);
        if (goesWithTouch) Call(WaitForTouch, SecondsBeforeTouch);
        place.Rect!.AnchoredPosition = new(0, AreTabsInReach() ? tabsHeight : 0);
        notifAnimator.Set("visible", true);
    }
}
