using System.Diagnostics.CodeAnalysis;
using Tolvane.Engine;
using Tolvane.Engine.Storage;
using Tolvane.Services;

namespace Tolvane.Persistence.Cloud;

/// <summary>
/// The base class of the helpers that convert between the progress on the device and the account's documents. Each has `GetData` and `SetData`.
/// `KeyPattern` matches the preferences that the documents of a helper hold in full. `OtherProgressDataHelper` backs up the other preferences.
/// </summary>
public abstract class FirestoreDataHelper
{
    public const string INGAME_COLLECTION = "in-game";

    protected static Log Log => App.Current.Log;
    protected static CollectionReference InGame => FirestoreHelper.GetDocumentReferenceMain().Collection(INGAME_COLLECTION);

    public static DocumentReference Document(string name) => InGame.Document(name);

    protected static CloudDataReader Reader(DocumentReference document, Action<FieldMap?> setData) => new(document) { Apply = setData };

    protected static AutoSaveData Item(DocumentReference document, string key, FieldMap updates, string logLine) =>
        new(key, updates, Merger(document, logLine));

    protected static CloudDataWriter Merger(DocumentReference document, string logLine) => new(document, null, success =>
    {
        if (success) Log.Info(logLine);
    });

    /// <summary>Returns whether the data is missing, and logs the error in that case.</summary>
    protected static bool IsMissing([NotNullWhen(false)] FieldMap? data, string error)
    {
        if (data == null) Log.Error(error);
        return data == null;
    }

    // Not used by the game itself

    protected static string Export(object record) => JsonRecords.Write(record, isIndented: true);

    /// <summary>Reads a record from JSON and stores it. If the text cannot be read, logs an error and stores nothing.</summary>
    protected static void Import<T>(string json, Action<T> store) where T : class
    {
        if (FieldMap.TryParse<T>(json, out var record)) store(record);
        else Log.Error($"the text holds no {typeof(T).Name}");
    }
}
