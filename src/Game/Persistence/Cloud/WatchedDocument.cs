using Tolvane.Engine;

namespace Tolvane.Persistence.Cloud;

/// Autosave for a document that no feature reports its changes to: it is compared with what was last sent.
sealed class WatchedDocument(string name, Func<FieldMap> read)
{
    FieldMap sent = read();
    int seenRevision = App.Current.DataFolder.Revision;

    public string Name => name;

    /// The changed fields, with null for a deleted one; no item if there are none. What fails goes again with the next change.
    public AutoSaveData? TakeChanges()
    {
        if (seenRevision == App.Current.DataFolder.Revision) return null;
        seenRevision = App.Current.DataFolder.Revision;
        return Compare(read());
    }

    AutoSaveData? Compare(FieldMap now)
    {
        var changes = new FieldMap(now.Where(field => !Equals(field.Value, sent.GetValueOrDefault(field.Key))));
        foreach (var field in sent.Keys.Except(now.Keys)) changes[field] = null;
        if (changes.Count == 0) return null;
        return new(name, changes, new(FirestoreDataHelper.Document(name), null, success =>
        {
            if (success) sent = now;
        }));
    }
}
