using Tolvane.Engine;
using Tolvane.Services;

namespace Tolvane.Persistence.Cloud;

/// Tells which device changed the account's documents last. Every backup and every pass of autosave begins by writing a new stamp.
public sealed class WriterStamp : FirestoreDataHelper
{
    public const string DOCUMENT_NAME = "last writer";

    /// The stamp that the account had when this device restored it.
    public const string RestoredKey = "RESTORED STAMP";

    const string Field = "stamp";

    /// The id itself logs a guest in to the legacy backend, so it is not uploaded.
    static string Device => CloudServer.Digest($"writer {DeviceIdentity.UniqueId}")[..16];

    public static CloudDataReader ToCloudDataReader() => new(Document(DOCUMENT_NAME));
    public static CloudDataWriter ToCloudDataWriter() => new(Document(DOCUMENT_NAME), new() { [Field] = $"{Device} {Guid.NewGuid():N}" });

    public static void SaveRestored(FieldMap? data) => PlayerPrefs.SetString(RestoredKey, data?.Text(Field) ?? "");

    /// Whether another device has saved progress that this one has not restored.
    public static bool IsForeign(FieldMap? data) =>
        data?.Text(Field) is { } stamp && !stamp.StartsWith(Device, StringComparison.Ordinal) && stamp != PlayerPrefs.GetString(RestoredKey);
}
