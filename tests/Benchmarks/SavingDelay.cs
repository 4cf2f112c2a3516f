using System.Diagnostics;
using Microsoft.Data.Sqlite;
using Tolvane.Engine;

namespace Tolvane.Benchmarks;

/// <summary>
/// Measures the seconds until a change is written to its file. If the game is killed before that, the change is lost.
/// Each change is saved together with five hundred entries and a record file. The result is the slowest of a hundred changes.
/// </summary>
sealed class SavingDelay : Benchmark
{
    public override string Name => "seconds until a change is kept, slowest of 100";
    public override double Limit => 0.1;

    public override double Measure()
    {
        var folder = Directory.CreateTempSubdirectory("tolvane").FullName;
        var slowest = 0.0;
        using (var app = new App(new() { DataFolder = folder }))
        {
            var run = new Engine.Storage.RecordFile<int>(app.DataFolder, "SESSION", "run.dat");
            Save(app, run, -1);
            app.DataFolder.Flush();
            using var reader = new SqliteConnection($"Data Source={Path.Combine(folder, "progress.db")};Mode=ReadOnly;Pooling=False");
            reader.Open();
            using var question = reader.CreateCommand();
            question.CommandText = "SELECT value FROM preference WHERE key = 'coins'";
            for (var change = 0; change < 110; change++)
            {
                var watch = Stopwatch.StartNew();
                Save(app, run, change);
                while ((long)question.ExecuteScalar()! != change)
                {
                    Thread.Sleep(1);
                    app.RunFrame(0.001);
                }
                if (change >= 10) slowest = Math.Max(slowest, watch.Elapsed.TotalSeconds);
            }
        }
        Directory.Delete(folder, recursive: true);
        return slowest;
    }

    static void Save(App app, Engine.Storage.RecordFile<int> run, int change)
    {
        for (var i = 0; i < 500; i++) app.Preferences.SetInt($"INVENTORY{i}", change);
        app.Preferences.SetInt("coins", change);
        run.Write(change);
        app.RunFrame(1 / 60.0);
    }
}
