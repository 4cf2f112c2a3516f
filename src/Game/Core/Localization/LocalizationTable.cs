using Tolvane.Engine;

namespace Tolvane.Core.Localization;

/// The texts of all terms: one file for each language, named after it. Only the chosen one is read.
public sealed class LocalizationTable
{
    public const string Standard = "English";
    const string LanguageKey = "LANGUAGE";

    readonly string folder = Path.Combine(AppContext.BaseDirectory, "Terms");
    readonly Dictionary<string, Dictionary<string, string>> tables = [];
    Dictionary<string, string> texts;

    public LocalizationTable()
    {
        Languages = Directory.Exists(folder)
            ?
            [
                .. Directory.GetFiles(folder, "*.txt").Select(static file => Path.GetFileNameWithoutExtension(file))
                    .OrderBy(static name => name != Standard).ThenBy(static name => name, StringComparer.Ordinal),
            ]
            : [Standard];
        Current = App.Current.Preferences.GetText(LanguageKey, Standard);
        if (!Languages.Contains(Current)) Current = Standard;
        texts = Read(Current);
    }

    /// Those that can be chosen, English first.
    public List<string> Languages { get; }
    public string Current { get; private set; }
    public event Action? Changed;

    /// A term without a text shows itself, so that its absence is seen and nothing else breaks.
    public string Translate(string term) => texts.TryGetValue(term, out var text) ? text : term;

    public bool Has(string term) => texts.ContainsKey(term);

    public void SetCurrent(string language)
    {
        if (!Languages.Contains(language))
        {
            App.Current.Log.Warning($"there is no language '{language}'");
            return;
        }
        if (language == Current) return;
        Current = language;
        texts = Read(language);
        App.Current.Preferences.SetText(LanguageKey, language);
        Changed?.Invoke();
    }

    Dictionary<string, string> Read(string language)
    {
        if (tables.TryGetValue(language, out var known)) return known;
        var table = new Dictionary<string, string>(StringComparer.Ordinal);
        var file = Path.Combine(folder, language + ".txt");
        if (!File.Exists(file)) App.Current.Log.Error($"the texts of {language} are missing");
        else
            foreach (var line in File.ReadLines(file))
                if (line.IndexOf(" = ", StringComparison.Ordinal) is > 0 and var at && line[0] != '#')
                    table[line[..at]] = line[(at + 3)..].Replace("\\n", "\n", StringComparison.Ordinal);
        return tables[language] = table;
    }
}
