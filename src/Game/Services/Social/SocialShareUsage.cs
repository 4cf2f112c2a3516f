using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Services;

/// <summary>For developers: an example of a sharer with a daily limit. All buttons share a picture in the same way.</summary>
public sealed class SocialShareUsage : Component
{
    const int Limit = 1000;

    public Button[] buttons = [];
    public Text countText;

    protected override void Start()
    {
        foreach (var button in buttons) button.AddListener(ShareNative);
    }

    protected override void OnDestroy()
    {
        foreach (var button in buttons) button.RemoveAllListeners();
    }

    public void ShareNative()
    {
        var sharer = new NativeSocial(this, Limit, "testShare", hasShareLimit: true) { countText = countText };
        sharer.SetTitle("test").SetContent("content").Initialize();
        sharer.Share(OnResult);
    }

    void OnResult(ProcessResult result) => App.Log.Info(result switch
    {
        ProcessResult.Success => "Share Success: Reward Player",
        ProcessResult.Failed => "Share Failed: Log Error",
        ProcessResult.Canceled => "Share Canceled: User Canceled Share",
        _ => "Share Error: Log Error",
    });

    // Not used by the game itself

    public void ShareToNetwork() => App.Log.Error("Not Implemented Yet");
}
