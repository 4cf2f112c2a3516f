using Tolvane.Benchmarks;

// Add a row for whatever must stay quick. Words after the command choose rows by name.
Benchmark[] all =
[
    new PhysicsStep(),
    new ManyUpdates(),
    new QuietFrame(),
    new LongListGarbage(),
    new LongListRows(),
    new OverworldGarbage(),
    new SpriteDrawing(),
    new BattleSpeed(),
    new BattleGarbage(),
    new QuestListening(),
    new CrowdFrame(),
    new SavingDelay(),
    new Start(),
];

Console.WriteLine($"{"",-64}{"measured",12}{"at most",12}");
var tooHigh = 0;
foreach (var benchmark in all)
{
    if (args.Length > 0 && !args.Any(word => benchmark.Name.Contains(word, StringComparison.OrdinalIgnoreCase))) continue;
    var measured = benchmark.Measure();
    var isGood = measured <= benchmark.Limit;
    if (!isGood) tooHigh++;
    Console.WriteLine($"{benchmark.Name,-64}{measured,12:0.###}{benchmark.Limit,12:0.###}{(isGood ? "" : "  too high")}");
}
return tooHigh;
