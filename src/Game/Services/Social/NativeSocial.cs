using System.Globalization;
using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Services;

public enum ProcessResult { Success, Failed, Canceled, Error }

public delegate void ShareResult(ProcessResult result);

public interface IShare
{
    bool CanShare { get; }
    void Share(ShareResult callback);
}

public interface ISocial : IShare
{
    bool IsInitialize { get; }
    void Initialize();
}

/// Shares a picture of the window. A desktop has no share sheet, so the picture goes to the player's picture folder.
public sealed class NativeSocial : ISocial
{
    /// Until everything in the picture has come to rest.
    const float PoseSeconds = 0.5f;

    readonly Component runner;
    readonly int _shareLimit;
    readonly bool _hasShareLimit;
    readonly string prefKey;
    string shareTitle = "";

    public NativeSocial(Component runner, int shareLimit, string shareKey, bool hasShareLimit)
    {
        this.runner = runner;
        _shareLimit = shareLimit;
        _hasShareLimit = hasShareLimit;
        prefKey = $"{shareKey}AvailShareLeft";
        var today = App.Current.Clock.Now.Date;
        if (DataManager.GetShareStart().Date >= today) return;
        DataManager.SaveShareStart(today);
        if (hasShareLimit) PlayerPrefs.SetInt(prefKey, shareLimit);
    }

    public bool IsInitialize { get; private set; }
    public bool CanShare => !_hasShareLimit || SharesLeft > 0;
    public int SharesLeft => PlayerPrefs.GetInt(prefKey, _shareLimit);
    public string contentMsg { get; private set; } = "";

    public void Initialize() => IsInitialize = true;

    public NativeSocial SetContent(string? text)
    {
        contentMsg = text ?? "";
        return this;
    }

    /// The picture's file is named after it.
    public NativeSocial SetTitle(string? text)
    {
        shareTitle = text ?? "";
        return this;
    }

    public void Share(ShareResult callback)
    {
        if (CanShare) runner.StartRoutine(Capture(callback));
        else callback(ProcessResult.Failed);
    }

    IEnumerator<Wait> Capture(ShareResult callback)
    {
        yield return Wait.RealSeconds(PoseSeconds);
        var app = App.Current;
        var name = string.Create(CultureInfo.InvariantCulture, $"{shareTitle} {app.Clock.Now:yyyy-MM-dd HH.mm.ss}.png");
        app.Screen.SavePicture(Path.Combine(app.Options.PictureFolder, name), isSaved =>
        {
            if (isSaved && _hasShareLimit) PlayerPrefs.SetInt(prefKey, SharesLeft - 1);
            callback(isSaved ? ProcessResult.Success : ProcessResult.Failed);
        });
    }
}
