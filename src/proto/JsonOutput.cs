/*
 * Turns a message into JSON by walking its schema fields. WriteMessage drops the fields that
 * IsDefault finds empty, then passes single values through ValueOf, and list elements directly, to
 * WriteValue, which picks the JSON form by runtime type. A nested record leads back into
 * WriteMessage, so the whole tree lands in the one StringBuilder that Write makes.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace Lanternway.Proto;

/// <summary>Writes a message as one line of JSON: fields in wire order, those at their defaults left out.</summary>
public static class JsonOutput
{
    public static string Write(ProtoMessage message)
    {
        var text = new StringBuilder();
        WriteMessage(text, message);
        return text.ToString();
    }

    static void WriteMessage(StringBuilder text, ProtoMessage message)
    {
        text.Append('{');
        foreach (var info in message.Class.Fields)
        {
            var field = message.Field(info.Number);
            // Must precede ValueOf, which counts on bytes not being null.
            if (IsDefault(field)) continue;
            // No finished value ends in '{', so only the first field written goes without a comma,
            // even when fields before it were skipped.
            if (text[^1] != '{') text.Append(',');
            WriteText(text, info.Name);
            text.Append(':');
            if (info.IsList) WriteList(text, field.List);
            else WriteValue(text, ValueOf(field));
        }
        text.Append('}');
    }

    static bool IsDefault(ProtoField field) => field.Info switch
    {
        { IsList: true } => field.List.Count == 0,
        { Type: ProtoType.Float } => BitConverter.SingleToInt32Bits(field.Float) == 0, // keeps -0
        { Type: ProtoType.String } => field.Text.Length == 0,
        { Type: ProtoType.Bytes } => field.Bytes is not { Length: > 0 },
        { Type: ProtoType.Message } => IsDefault(field.Message),
        _ => field.Integer == 0,
    };

    /// <summary>
    /// Looks down through nested records: one that holds only zeros and empty lists is left out as
    /// a whole.
    /// </summary>
    static bool IsDefault(ProtoMessage message)
    {
        foreach (var info in message.Class.Fields)
            if (!IsDefault(message.Field(info.Number))) return false;
        return true;
    }

    /// <summary>
    /// Integer hands out a UInt64 as a signed long; the cast back makes a stored -1 print as
    /// 18446744073709551615.
    /// </summary>
    static object ValueOf(ProtoField field) => field.Info.Type switch
    {
        ProtoType.Float => field.Float,
        ProtoType.String => field.Text,
        ProtoType.Bytes => Convert.ToHexStringLower(field.Bytes!),
        ProtoType.Message => field.Message,
        ProtoType.Bool => field.Integer != 0,
        ProtoType.UInt64 => (ulong)field.Integer,
        _ => field.Integer,
    };

    static void WriteList(StringBuilder text, IList values)
    {
        text.Append('[');
        // Elements at their defaults stay, since dropping one would shift the rest: 0 and 5 give
        // [0,5].
        foreach (object value in values)
        {
            if (text[^1] != '[') text.Append(',');
            WriteValue(text, value);
        }
        text.Append(']');
    }

    static void WriteValue(StringBuilder text, object value)
    {
        switch (value)
        {
            case ProtoMessage message: WriteMessage(text, message); break;
            case string words: WriteText(text, words); break;
            case bool flag: text.Append(flag ? "true" : "false"); break;
            case float number when !float.IsFinite(number): // JSON has no number for these
                WriteText(text, number.ToString(CultureInfo.InvariantCulture));
                break;
            // A culture with a decimal comma would turn 12.5 into 12,5 and break the JSON.
            default: text.Append(CultureInfo.InvariantCulture, $"{value}"); break;
        }
    }

    static void WriteText(StringBuilder text, string value)
    {
        text.Append('"');
        foreach (char letter in value)
            switch (letter)
            {
                case '"' or '\\': text.Append('\\').Append(letter); break;
                case '\n': text.Append("\\n"); break;
                case '\r': text.Append("\\r"); break;
                case '\t': text.Append("\\t"); break;
                case < ' ': text.Append(CultureInfo.InvariantCulture, $"\\u{(int)letter:x4}"); break;
                default: text.Append(letter); break;
            }
        text.Append('"');
    }
}
