using System.Globalization;
using Tolvane.Engine;
using Tolvane.Engine.Storage;

// Games side by side, one for each folder, that save in every frame until somebody kills them.
using var started = new CountdownEvent(args.Length);
foreach (var folder in args) new Thread(() => Play(folder)).Start();
started.Wait();
Console.WriteLine("playing");
Thread.Sleep(Timeout.Infinite);

void Play(string folder)
{
    using var app = new App(new() { DataFolder = folder });
    var run = new RecordFile<int[]>(app.DataFolder, "SESSION", "run.dat");
    var start = app.Preferences.GetInt("coins");
    for (var coins = start + 1; ; coins++)
    {
        // All that one frame saves belongs together.
        app.Preferences.SetInt("coins", coins);
        app.Preferences.SetText("spent", new string('x', coins % 3000) + coins.ToString(CultureInfo.InvariantCulture));
        if (coins % 7 == 0) app.Preferences.Delete("seventh");
        else app.Preferences.SetInt("seventh", coins % 7);
        run.Write([.. Enumerable.Repeat(coins, 500)]);
        app.Frame(1 / 60.0);
        Thread.Sleep(1);
        if (coins != start + 1) continue;
        app.DataFolder.Flush();
        started.Signal();
    }
}
