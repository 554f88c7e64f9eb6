/*
 * Turns script tables into serialized messages and back. Encode and Decode both have Make create
 * an empty message from their first argument; Encode then fills it from a table and pushes its
 * bytes, while Decode reads bytes into it and pushes a table. Fill and Push follow the class's
 * field descriptions and call themselves for nested messages.
 */
using Lanternway.Proto;

namespace Lanternway.Client.Script;

/// <summary>The scripts' module "pb": messages and records as plain tables. A class goes by its name, a message by its
/// number too.</summary>
/// <remarks><code>
/// local pb = require("pb")
/// ProtolBuffer.data = pb.encode(10200001, { chat_type = 1, msg = "hello" })
/// local chat = pb.decode(80200001, packet.data)
/// </code></remarks>
static class ProtoModule
{
    /// <summary>
    /// Without a table as second argument, the message is serialized just as Make created it.
    /// </summary>
    public static readonly LuaNative Encode = new(static lua =>
    {
        var message = Make(lua);
        if (lua.ReadObject<LuaTable>(2) is { } fields) Fill(message, fields);
        lua.PushBytes(message.Serialize());
    });

    /// <summary>
    /// The class has to be named by the caller, as it is chosen before the bytes are looked at.
    /// </summary>
    public static readonly LuaNative Decode = new(static lua =>
    {
        var message = Make(lua);
        message.Deserialize(lua.ReadBytes(2));
        Push(lua, message);
    });

    /// <summary>
    /// Classes numbered 0 go by name only; kept in, they would share a key, and ToDictionary throws
    /// on duplicates.
    /// </summary>
    static readonly Dictionary<int, string> ByNumber = ProtoFactory.Instance.Classes.Where(static known => known.MessageId != 0)
        .ToDictionary(static known => known.MessageId, static known => known.Name);

    static ProtoMessage Make(LuaState lua)
    {
        // The number is tried first, then the text: 10200001 is looked up in ByNumber, while a
        // class name goes to the factory as it is.
        var asked = lua.Read(1);
        var name = ByNumber.GetValueOrDefault(asked.Int) ?? asked.Text ?? "";
        return ProtoFactory.Instance.create_instance(name) ?? throw new ArgumentException($"no message {name}");
    }

    // ---- from tables

    static void Fill(ProtoMessage message, LuaTable fields)
    {
        // Only keys present in the table are touched. An unknown key throws, so a misspelt field
        // is not silently dropped.
        foreach (var (key, value) in fields.Pairs())
        {
            var info = message.Class.Find(key.Text ?? "") ?? throw new ArgumentException($"{message.Class.Name} has no field {key}");
            var field = message.Field(info.Number);
            // Lists come first because for them Type describes the single item, not the field.
            if (info.IsList) FillList(field, value.Table ?? throw new ArgumentException($"{info.Name} should be a list"));
            else if (info.Type == ProtoType.Bytes) field.Bytes = fields.Bytes(info.Name);
            else FillOne(field, value);
        }
    }

    static void FillOne(ProtoField field, LuaValue value)
    {
        switch (field.Info.Type)
        {
            case ProtoType.Float: field.Float = value.Float; break;
            case ProtoType.String: field.Text = value.Text ?? ""; break;
            // Booleans share Integer with the whole numbers; Push turns them back with a test
            // against 0.
            case ProtoType.Bool: field.Integer = value.Bool ? 1 : 0; break;
            case ProtoType.Message: Fill(field.Message, value.Table ?? throw new ArgumentException($"{field.Info.Name} should be a table")); break;
            default: field.Integer = value.Long; break;
        }
    }

    static void FillList(ProtoField field, LuaTable items)
    {
        // Counts from 1, as Lua does; entries under other keys are not read.
        for (var i = 1; i <= items.Count; i++)
        {
            var item = items[i];
            switch (field.Info.Type)
            {
                case ProtoType.Message: Fill(field.AddMessage(), item.Table ?? throw new ArgumentException($"{field.Info.Name} should hold tables")); break;
                case ProtoType.String: field.List.Add(item.Text); break;
                // Kept apart from the default so that a value such as 5000000000, too big for an
                // int, survives.
                case ProtoType.Int64: field.List.Add(item.Long); break;
                default: field.List.Add(item.Int); break;
            }
        }
    }

    // ---- to tables

    static void Push(LuaState lua, ProtoMessage message)
    {
        // The table stays on the stack while each field adds its name and value, which SetRaw then
        // stores. Every declared field gets an entry, whether the bytes held it or not.
        lua.PushTable(message.Class.Fields.Count);
        foreach (var info in message.Class.Fields)
        {
            lua.PushText(info.Name);
            Push(lua, message.Field(info.Number));
            lua.SetRaw();
        }
    }

    /// <summary>
    /// Each path has to leave exactly one value on the stack, since the caller's SetRaw expects one
    /// key and one value.
    /// </summary>
    static void Push(LuaState lua, ProtoField field)
    {
        if (field.Info.IsList)
        {
            lua.PushTable(0);
            for (var i = 0; i < field.List.Count; i++)
            {
                // Shifts to Lua's counting: items 7 and 9 end up under 1 and 2.
                lua.PushNumber(i + 1);
                if (field.List[i] is ProtoMessage record) Push(lua, record);
                else lua.PushAny(field.List[i]);
                lua.SetRaw();
            }
            // Going on to the switch would push a second value for the same key.
            return;
        }
        switch (field.Info.Type)
        {
            case ProtoType.Float: lua.PushNumber(field.Float); break;
            case ProtoType.String: lua.PushText(field.Text); break;
            case ProtoType.Bytes: lua.PushBytes(field.Bytes); break;
            case ProtoType.Bool: lua.PushBool(field.Integer != 0); break;
            case ProtoType.Message: Push(lua, field.Message); break;
            default: lua.PushLong(field.Integer); break;
        }
    }
}
