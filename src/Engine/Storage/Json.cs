using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Whistlemark.Engine.Storage;

/// <summary>
/// Plain records as text: public fields in the order of their declaration, indented. A missing key leaves the
/// field as the constructor made it; unknown keys are ignored.
/// </summary>
public static class Json
{
    private static readonly JsonSerializerOptions options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = System.Text.Json.Serialization.JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, options);

    /// <summary>Raises a <see cref="JsonException"/> for text that isn't a record of this kind.</summary>
    public static T? Read<T>(string text) => JsonSerializer.Deserialize<T>(text, options);

    /// <summary>
    /// Reads a record that somebody may have edited: a null, or nothing that we know in it, makes it as unreadable as a
    /// missing bracket would. No record of ours is ever written like that.
    /// </summary>
    public static T? ReadWhole<T>(string text) where T : class
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
        bool isEmpty = true;
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.Null) throw new JsonException($"There is nothing at byte {reader.TokenStartIndex}.");
            isEmpty &= reader.TokenType != JsonTokenType.PropertyName || typeof(T).GetField(Encoding.UTF8.GetString(reader.ValueSpan)) is null;
        }

        return isEmpty ? throw new JsonException("The record is empty.") : Read<T>(text);
    }
}
