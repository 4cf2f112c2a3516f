using System.Numerics;
using Tolvane.Core.Helpers;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages.Screens;

namespace Tolvane.Brawlers;

/// Answers touches where they happened, so that the player sees them understood.
public sealed class GestureResponseController : Component
{
    public GestureResponse? tapGestureResponse, attackGestureResponse, swipeGestureResponse;

    public static GestureResponseController? instance => App.Current.Single<GestureResponseController>();

    protected override void Awake() => BecomeSingle<GestureResponseController>();

    public static void CreateTouchEffect(TouchRecord record) => instance?.Show(instance.tapGestureResponse, record);
    public static void CreateAttackEffect(TouchRecord record) => instance?.Show(instance.attackGestureResponse, record);
    public static void CreateSwipe(TouchRecord record) => instance?.Show(instance.swipeGestureResponse, record);

    void Show(GestureResponse? template, in TouchRecord record)
    {
        if (template == null) return;
        var copy = template.Copy(Node);
        copy.Node.IsActive = true;
        copy.Show(record);
    }
}

/// A mark that appears at a touch, swells and fades; that of a swipe points along it.
public sealed class GestureResponse : Component
{
    public bool isSwipe;
    public float minSwipeLength = 120;
    public float lifeTime = 0.25f;

    float age;
    CanvasGroup? group;

    protected override void Awake() => group = Find<CanvasGroup>();

    public void Show(TouchRecord record)
    {
        Node.WorldPosition = record.originalReadOnly;
        if (!isSwipe) return;
        var way = record.currentScreenPosition - record.originalReadOnly;
        Node.Rotation = VectorRotationHelper.GetRotation(way);
        Node.Rect!.SizeDelta = Node.Rect.SizeDelta with { X = MathF.Max(minSwipeLength, way.Length() / Node.Parent!.WorldScale.Y) };
    }

    protected override void Update()
    {
        age += Time.RealDelta;
        var share = age / lifeTime;
        if (group != null) group.alpha = 1 - share;
        if (!isSwipe) Node.Scale = new(0.6f + 0.8f * share);
        if (share >= 1) Node.Destroy();
    }
}

/// The stick: a socket where the thumb came down, and a knob under it. On a screen that is held upright thumbs steer without it.
public sealed class VirtualJoyStickUI : Component
{
    public SceneNode socket = null!;
    public SceneNode knob = null!;

    /// How far the knob leaves the socket, in interface units.
    public float reach = 62;

    /// Where the socket rests while no thumb is down; it shows keyboard players which keys move.
    public SceneNode? restingPlace;

    int shownFinger = -1;
    Vector2 origin;

    public static VirtualJoyStickUI? Instance => App.Current.Single<VirtualJoyStickUI>();

    protected override void Awake()
    {
        BecomeSingle<VirtualJoyStickUI>();
        PauseButton.OnPause += OnPause;
        Rest();
    }

    protected override void OnDestroy() => PauseButton.OnPause -= OnPause;

    public void OnPause() => Rest();

    void Rest()
    {
        shownFinger = -1;
        knob.Rect!.AnchoredPosition = Vector2.Zero;
        socket.IsActive = restingPlace != null && !App.Screen.IsUpright;
        if (restingPlace != null) socket.WorldPosition = restingPlace.WorldPosition;
    }

    protected override void LateUpdate()
    {
        if (shownFinger < 0) Rest();
    }

    public void StartTouch(int id, Vector2 originPosition)
    {
        if (PauseButton.isPaused || App.Screen.IsUpright || shownFinger >= 0) return;
        (shownFinger, origin) = (id, originPosition);
    }

    /// Only a finger that steers shows it: a tap is no reason to move the stick about.
    public void StayTouch(int id, Vector2 position)
    {
        if (id != shownFinger || App.Screen.IsUpright) return;
        var way = (position - origin) / socket.Parent!.WorldScale.Y;
        if (way.Length() < reach / 4) return;
        socket.IsActive = true;
        if (App.Input.Find(id) is not { IsFromKeys: true }) socket.WorldPosition = origin;
        knob.Rect!.AnchoredPosition = way.Length() > reach ? way.Normalized() * reach : way;
    }

    public void EndTouch(int id, Vector2 position) => DeleteTouchRecord(id);

    public void DeleteTouchRecord(int id)
    {
        if (id == shownFinger) Rest();
    }

    public void ExitLandscapeMode() => Rest();
}

/// Asks for swipes while a burst can be steered.
public sealed class GesturePrompt : Component
{
    public SceneNode prompt = null!;

    public static GesturePrompt? Instance => App.Current.Single<GesturePrompt>();

    protected override void Awake()
    {
        BecomeSingle<GesturePrompt>();
        Hide();
    }

    public void Display() => prompt.IsActive = true;
    public void Hide() => prompt.IsActive = false;
    public void Flip(bool flipped) => prompt.Scale = new(flipped ? -1 : 1, 1);
}
