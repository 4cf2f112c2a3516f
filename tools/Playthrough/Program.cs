using Tolvane.Playthrough;

Options options;
try { options = Options.Read(args); }
catch (FormatException fault) { return Refuse($"{fault.Message}\n\n{Options.Usage}"); }

if (options.Days > 0) return new PlayerRun(options).Play();
if (options.Taps > 0) return new MonkeyRun(options).Play();
return Refuse(Options.Usage);

static int Refuse(string why)
{
    Console.Error.WriteLine(why);
    return 2;
}
