using Tolvane.Engine;
using Tolvane.Services;

namespace Tolvane.Persistence.Cloud;

/// Every backup and every pass of autosave leaves a new stamp in the account. A device knows its own stamps, and the one
/// that it has restored. Any other was written by another device, which may well run on a copy of this one's data folder.
public sealed class WriterStamp : FirestoreDataHelper
{
    public const string DOCUMENT_NAME = "last writer";

    public const string KnownKey = "KNOWN STAMPS";

    /// A request that counts as failed may still arrive.
    const int MaxKnown = 8;

    const string Field = "stamp";

    static string[] Known => PlayerPrefs.GetString(KnownKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public static CloudDataReader ToCloudDataReader() => new(Document(DOCUMENT_NAME));

    /// Makes these changes if the account has a stamp of this device or none, and replaces it. Answers whether the cloud has been reached, and
    /// whether the changes were made. An earlier stamp whose answer got lost may arrive meanwhile, so any that is known will do.
    public static void Claim(IEnumerable<DocumentChange> changes, Action<bool, bool> completion)
    {
        var stamp = Sign();
        FirestoreHelper.instance.ChangeDocs([stamp, .. changes], new(stamp.Document, Field, Known), completion);
    }

    /// A new stamp, which goes to the account together with what this device saves there.
    public static DocumentChange Sign()
    {
        var stamp = $"{Guid.NewGuid():N}";
        Remember(stamp);
        // A game that is killed while the request is under way must know it again.
        App.Current.DataFolder.Flush();
        return new(Document(DOCUMENT_NAME), new FieldMap { [Field] = stamp }, IsWhole: true);
    }

    public static void SaveRestored(FieldMap? data)
    {
        PlayerPrefs.DeleteKey(KnownKey);
        if (data?.Text(Field) is { } stamp) Remember(stamp);
    }

    /// Whether another device has saved progress that this one has not restored.
    public static bool IsForeign(FieldMap? data)
    {
        if (data?.Text(Field) is not { } stamp) return false;
        if (!Known.Contains(stamp)) return true;
        // It must outlast those that never arrive.
        Remember(stamp);
        return false;
    }

    /// As the latest.
    static void Remember(string stamp) =>
        PlayerPrefs.SetString(KnownKey, string.Join(' ', Known.Where(other => other != stamp).TakeLast(MaxKnown - 1).Append(stamp)));
}
