using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Tolvane.Persistence;

/// The text form of stored records: public fields in the order in which they are declared, inherited ones first. Fields that a text
/// does not have keep their defaults, and those that a record does not have are passed over.
public static class RecordJson
{
    static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepFieldsOnly } },
        Converters = { new TextConverter() },
    };

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, record?.GetType() ?? typeof(T), Options);

    /// Throws a JsonException for a text that is no such record.
    public static T? Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Options);

    static void KeepFieldsOnly(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        var depth = new Dictionary<Type, int>();
        for (var (at, level) = (type.Type, 0); at != null; at = at.BaseType) depth[at] = level--;
        var fields = type.Properties
            .Where(static property => property.AttributeProvider is System.Reflection.FieldInfo)
            .OrderBy(property => depth.GetValueOrDefault(((System.Reflection.FieldInfo)property.AttributeProvider!).DeclaringType!))
            .ThenBy(static property => ((System.Reflection.FieldInfo)property.AttributeProvider!).MetadataToken)
            .ToArray();
        type.Properties.Clear();
        foreach (var field in fields) type.Properties.Add(field);
    }

    /// A missing text is written as an empty one.
    sealed class TextConverter : JsonConverter<string>
    {
        public override bool HandleNull => true;
        public override string Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString() ?? "";
        public override void Write(Utf8JsonWriter writer, string? value, JsonSerializerOptions options) => writer.WriteStringValue(value ?? "");
    }
}
