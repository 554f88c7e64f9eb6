using System.Collections;
using System.Globalization;
using System.Text.Json;
using Lanternway.Proto;

namespace Lanternway.Messages;

/// <summary>Fills a message from JSON. What doesn't fit gives a <see cref="FormatException"/>.</summary>
static class JsonInput
{
    public static void Fill(ProtoMessage message, string json)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            FillMessage(message, document.RootElement);
        }
        catch (JsonException e)
        {
            throw new FormatException($"broken JSON at column {e.BytePositionInLine + 1}", e);
        }
    }

    static void FillMessage(ProtoMessage message, JsonElement json)
    {
        if (json.ValueKind != JsonValueKind.Object) throw new FormatException("an object in braces is expected");
        foreach (var property in json.EnumerateObject())
        {
            var info = message.Class.Find(property.Name)
                ?? throw new FormatException($"{message.Class.Name} has no field {property.Name}");
            try
            {
                FillField(message.Field(info.Number), property.Value);
            }
            catch (InvalidOperationException e) // the value is of another kind
            {
                throw new FormatException($"{info.Name} takes {info.TypeText}, not {property.Value.GetRawText()}", e);
            }
        }
    }

    static void FillField(ProtoField field, JsonElement json)
    {
        if (field.Info.IsList)
        {
            field.List.Clear();
            foreach (var element in json.EnumerateArray()) AddElement(field, element);
            return;
        }
        switch (field.Info.Type)
        {
            case ProtoType.Float: field.Float = ReadFloat(json); break;
            case ProtoType.String: field.Text = ReadText(json); break;
            case ProtoType.Bytes: field.Bytes = Hex.Parse(ReadText(json), field.Info.Name); break;
            case ProtoType.Message: FillMessage(field.Message, json); break;
            default: field.Integer = ReadInteger(field.Info.Type, json); break;
        }
    }

    static void AddElement(ProtoField field, JsonElement json)
    {
        IList list = field.List;
        switch (field.Info.Type)
        {
            case ProtoType.Message: FillMessage(field.AddMessage(), json); break;
            case ProtoType.String: list.Add(ReadText(json)); break;
            case ProtoType.Int32: list.Add((int)ReadInteger(ProtoType.Int32, json)); break;
            default: list.Add(ReadInteger(field.Info.Type, json)); break;
        }
    }

    // A number that is too large for its field fails like one of the wrong kind.
    static long ReadInteger(ProtoType type, JsonElement json) => type switch
    {
        ProtoType.Bool => json.GetBoolean() ? 1 : 0,
        ProtoType.Int32 when json.TryGetInt32(out int value) => value,
        ProtoType.UInt32 when json.TryGetUInt32(out uint value) => value,
        ProtoType.Int64 when json.TryGetInt64(out long value) => value,
        ProtoType.UInt64 when json.TryGetUInt64(out ulong value) => (long)value,
        _ => throw new InvalidOperationException(),
    };

    // Not-a-number and the infinities come as texts.
    static float ReadFloat(JsonElement json) => json.ValueKind == JsonValueKind.String
        ? float.Parse(json.GetString()!, CultureInfo.InvariantCulture)
        : json.GetSingle();

    static string ReadText(JsonElement json) => json.GetString() ?? throw new InvalidOperationException();
}
