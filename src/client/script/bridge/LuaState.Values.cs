using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Script;

// How values cross. Numbers, truths and texts are copied, and so are vectors, as tables with x, y, z and w. A byte array is
// a text of just these bytes; an enumeration's value is its number. Everything else stays the same object.
public sealed unsafe partial class LuaState
{
    // The whole numbers up to here are exact in Lua.
    const long Exact = 1L << 53;

    // Each letter may take three bytes.
    const int LongestText = LuaMemory.LargestPiece / 4;

    readonly TextCache _texts = new();
    readonly int _vectorMeta;
    readonly int[] _axes;

    internal void Drop(int count) => Lua.lua_settop(L, -count - 1);

    internal void PushKept(int key) => Lua.lua_rawgeti(L, Lua.Registry, key);

    /// <summary>Keeps a table's field for good, at the key returned.</summary>
    internal int Keep(LuaTable table, string name)
    {
        Push(table);
        PushText(name);
        Lua.lua_rawget(L, -2);
        var key = Lua.luaL_ref(L, Lua.Registry);
        Drop(1);
        return key;
    }

    int KeepText(string text)
    {
        PushText(text);
        return Lua.luaL_ref(L, Lua.Registry);
    }

    // ---- pushing

    /// <summary>Pushes a value of a type that is known when this is compiled, without boxing it.</summary>
    internal LuaState With<T>(T value)
    {
        if (typeof(T) == typeof(int)) PushNumber((int)(object)value!);
        else if (typeof(T) == typeof(double)) PushNumber((double)(object)value!);
        else if (typeof(T) == typeof(float)) PushNumber((float)(object)value!);
        else if (typeof(T) == typeof(long)) PushLong((long)(object)value!);
        else if (typeof(T) == typeof(bool)) PushBool((bool)(object)value!);
        else if (typeof(T) == typeof(char)) PushNumber((char)(object)value!);
        else if (typeof(T) == typeof(LuaValue)) PushAny(((LuaValue)(object)value!).Object);
        else PushAny(value);
        return this;
    }

    internal void PushNil() => Lua.lua_pushnil(L);
    internal void PushNumber(double value) => Lua.lua_pushnumber(L, value);
    internal void PushBool(bool value) => Lua.lua_pushboolean(L, value ? 1 : 0);

    internal void PushLong(long value)
    {
        if (value is >= -Exact and <= Exact) Lua.lua_pushnumber(L, value);
        else Objects.PushLong(value);
    }

    internal void PushULong(ulong value) => PushLong((long)value);

    internal void PushText(string? text)
    {
        if (text == null)
        {
            PushNil();
            return;
        }
        if (IsTooLong(text.Length)) return;
        var most = Encoding.UTF8.GetMaxByteCount(text.Length);
        if (most <= 1024)
        {
            var room = stackalloc byte[most];
            Lua.lua_pushlstring(L, room, Encoding.UTF8.GetBytes(text, new(room, most)));
            return;
        }
        var rented = ArrayPool<byte>.Shared.Rent(most);
        fixed (byte* start = rented) Lua.lua_pushlstring(L, start, Encoding.UTF8.GetBytes(text, rented));
        ArrayPool<byte>.Shared.Return(rented);
    }

    internal void PushBytes(byte[]? bytes)
    {
        if (bytes == null)
        {
            PushNil();
            return;
        }
        if (IsTooLong(bytes.Length)) return;
        fixed (byte* start = bytes) Lua.lua_pushlstring(L, start, bytes.Length);
    }

    /// <summary>Pushes nothing in place of a text for which Lua would get no memory: its error would run through the game's calls.</summary>
    bool IsTooLong(int length)
    {
        if (length <= LongestText) return false;
        Log.Warn($"A text of {length} letters is too long for scripts");
        PushNil();
        return true;
    }

    internal void Push(LuaReference? reference)
    {
        if (reference?.State == this) PushKept(reference.Key);
        else PushNil();
    }

    internal void PushVector2(Vector2 value) => PushVector(new(value, 0, 0), 2);
    internal void PushVector3(Vector3 value) => PushVector(new(value, 0), 3);
    internal void PushVector4(Vector4 value) => PushVector(value, 4);
    internal void PushQuaternion(Quaternion value) => PushVector(new(value.X, value.Y, value.Z, value.W), 4);

    void PushVector(Vector4 value, int size)
    {
        Lua.lua_createtable(L, 0, size);
        for (var i = 0; i < size; i++)
        {
            PushKept(_axes[i]);
            Lua.lua_pushnumber(L, value[i]);
            Lua.lua_rawset(L, -3);
        }
        PushKept(_vectorMeta);
        Lua.lua_setmetatable(L, -2);
    }

    /// <summary>For an object of a class of the game's.</summary>
    internal void PushObject(object? value)
    {
        if (value == null) PushNil();
        else Objects.Push(value);
    }

    internal void PushAny(object? value)
    {
        switch (value)
        {
            case null: PushNil(); break;
            case string text: PushText(text); break;
            case LuaTable table: Push(table); break;
            case LuaFunction function: Push(function); break;
            case byte[] bytes: PushBytes(bytes); break;
            case ValueType plain: PushPlain(plain); break;
            case Delegate { Target: LuaFunction function }: Push(function); break;
            case LuaNative native: PushNative(native); break;
            case Type type: Classes.PushClass(type); break;
            default: Objects.Push(value); break;
        }
    }

    void PushPlain(ValueType value)
    {
        switch (value)
        {
            case double number: PushNumber(number); break;
            case int number: PushNumber(number); break;
            case long number: PushLong(number); break;
            case ulong number: PushULong(number); break;
            case bool flag: PushBool(flag); break;
            case Vector2 vector: PushVector2(vector); break;
            case Vector3 vector: PushVector3(vector); break;
            case Vector4 vector: PushVector4(vector); break;
            case Quaternion rotation: PushQuaternion(rotation); break;
            case Enum or float or uint or short or ushort or byte or sbyte or decimal:
                PushNumber(System.Convert.ToDouble(value, CultureInfo.InvariantCulture));
                break;
            default: Objects.Push(value); break;
        }
    }

    /// <summary>Pushes an empty table, to be filled with <see cref="SetRaw"/>. Tables may be nested to any depth.</summary>
    internal void PushTable(int fields)
    {
        PushKept(_room);
        if (Lua.lua_pcall(L, 0, 0, 0) != 0) throw new InsufficientExecutionStackException("The scripts' stack is full");
        Lua.lua_createtable(L, 0, fields);
    }

    /// <summary>Sets a field of a new table from the key and the value above it.</summary>
    internal void SetRaw() => Lua.lua_rawset(L, -3);

    // ---- reading

    internal LuaValue Read(int index)
    {
        switch (Lua.lua_type(L, index))
        {
            case Lua.Boolean: return new(Lua.lua_toboolean(L, index) != 0);
            case Lua.Number: return new(Lua.lua_tonumber(L, index));
            case Lua.String: return new((object)ReadString(index));
            case Lua.Table: return new(Classes.FindType(index) ?? (object)References.Get(index));
            case Lua.Function: return new(References.Get(index));
            case Lua.Userdata: return new(Objects.Get(index));
            default: return default;
        }
    }

    string ReadString(int index) => _texts.Get(new(Lua.lua_readstring(L, index, out var size), (int)size));

    /// <summary>Whether an argument was given at all; nil stands for one that wasn't.</summary>
    internal bool Has(int index) => Lua.lua_type(L, index) > Lua.Nil;

    internal double ReadNumber(int index)
    {
        var number = Lua.lua_tonumber(L, index);
        return number != 0 || Lua.lua_type(L, index) == Lua.Number ? number : ReadOddNumber(index);
    }

    /// <summary>A large number, or a text that reads as one.</summary>
    double ReadOddNumber(int index)
    {
        var value = Read(index);
        return value.IsNumeric ? value.Double : throw Wrong(index, "a number");
    }

    internal long ReadLong(int index)
    {
        if (Lua.lua_type(L, index) == Lua.Number) return (long)Lua.lua_tonumber(L, index);
        var value = Read(index);
        return value.IsNumeric ? value.Long : throw Wrong(index, "a number");
    }

    internal ulong ReadULong(int index) => (ulong)ReadLong(index);

    internal bool ReadBool(int index) => Lua.lua_toboolean(L, index) != 0;

    internal string? ReadText(int index) => Lua.lua_type(L, index) switch
    {
        Lua.String => ReadString(index),
        Lua.None or Lua.Nil => null,
        _ => Read(index).Text ?? throw Wrong(index, "a text"),
    };

    internal byte[]? ReadBytes(int index)
    {
        switch (Lua.lua_type(L, index))
        {
            case Lua.None or Lua.Nil: return null;
            case Lua.String:
                var start = Lua.lua_readstring(L, index, out var size);
                return new ReadOnlySpan<byte>(start, (int)size).ToArray();
            default: return Read(index).Object as byte[] ?? throw Wrong(index, "a text of bytes");
        }
    }

    internal Vector2 ReadVector2(int index) => ReadVector(index, 2).AsVector2();
    internal Vector3 ReadVector3(int index) => ReadVector(index, 3).AsVector3();
    internal Vector4 ReadVector4(int index) => ReadVector(index, 4);
    internal Quaternion ReadQuaternion(int index) => ReadVector(index, 4).AsQuaternion();

    Vector4 ReadVector(int index, int size)
    {
        if (Lua.lua_type(L, index) != Lua.Table) throw Wrong(index, "a vector");
        Vector4 value = default;
        for (var i = 0; i < size; i++)
        {
            PushKept(_axes[i]);
            Lua.lua_rawget(L, index);
            value[i] = (float)Lua.lua_tonumber(L, -1);
            Drop(1);
        }
        return value;
    }

    internal object? ReadAny(int index) => Read(index).Object;

    /// <summary>An object of a class of the game's. One that was destroyed reads as null.</summary>
    internal T? ReadObject<T>(int index)
    {
        var value = Lua.lua_type(L, index) == Lua.Userdata ? Objects.Get(index) : ReadAny(index);
        return value switch
        {
            T found => found,
            null when default(T) == null => default,
            LuaTable table when Records<T>.CanBeMade => (T)MakeRecord(typeof(T), table),
            _ => throw Wrong(index, NameOf(typeof(T))),
        };
    }

    /// <summary>A class, which has to be one of those that scripts may use.</summary>
    internal Type? ReadClass(int index)
    {
        var type = ReadObject<Type>(index);
        return type == null || LuaBinder.IsExported(type) ? type : throw Wrong(index, "a class of the list");
    }

    /// <summary>The object that a method is called on.</summary>
    internal T ReadSelf<T>()
    {
        if (Objects.Get(1) is T self) return self;
        throw new ArgumentException(Objects.Get(1) == null && Lua.lua_type(L, 1) == Lua.Userdata
            ? $"this {NameOf(typeof(T))} has been destroyed" : $"called on {Describe(1)}, not on {NameOf(typeof(T))}; is a colon missing?");
    }

    internal T? ReadCallback<T>(int index) where T : Delegate
    {
        if (Lua.lua_type(L, index) == Lua.Function) return (T)((LuaFunction)References.Get(index)).ToDelegate(typeof(T));
        return ReadObject<T>(index);
    }

    internal T[]? ReadArray<T>(int index) => ReadAny(index) switch
    {
        T[] array => array,
        null => null,
        { } list => [.. Items<T>(list) ?? throw Wrong(index, "a list")],
    };

    internal TList? ReadList<TList, T>(int index) where TList : class => ReadAny(index) switch
    {
        TList list => list,
        null => null,
        { } list => new List<T>(Items<T>(list) ?? throw Wrong(index, "a list")) as TList,
    };

    /// <summary>A table with keys of its own as a dictionary.</summary>
    internal TMap? ReadMap<TMap, TKey, T>(int index) where TMap : class where TKey : notnull => ReadAny(index) switch
    {
        TMap map => map,
        null => null,
        LuaTable table => table.Pairs().ToDictionary(static pair => Item<TKey>(pair.Key), static pair => Item<T>(pair.Value)) as TMap,
        _ => throw Wrong(index, "a table"),
    };

    /// <summary>All arguments from an index on, or the one list that is given in their place.</summary>
    internal T[] ReadRest<T>(int index)
    {
        var count = Lua.lua_gettop(L) - index + 1;
        if (count <= 0) return [];
        switch (count == 1 ? Read(index).Object : null)
        {
            case T[] array: return array;
            case { } list and not T when Items<T>(list) is { } items: return [.. items];
        }
        var rest = new T[count];
        for (var i = 0; i < count; i++) rest[i] = Convert<T>(Read(index + i))!;
        return rest;
    }

    /// <summary>The items of a table, or of a list of another kind; null for what is neither.</summary>
    internal static IEnumerable<T>? Items<T>(object from) => from switch
    {
        LuaTable table => Enumerable.Range(1, table.Count).Select(i => Item<T>(table[i])),
        IList list => list.Cast<object?>().Select(static item => Item<T>(LuaValue.Of(item))),
        _ => null,
    };

    static T Item<T>(LuaValue value) => Convert<T>(value) is { } item ? item : value.IsNone ? default!
        : throw new ArgumentException($"{value} should be {NameOf(typeof(T))}");

    internal static T? Convert<T>(LuaValue value)
    {
        if (typeof(T) == typeof(bool)) return (T)(object)value.Bool;
        if (typeof(T) == typeof(string)) return (T?)(object?)value.Text;
        if (typeof(T).IsEnum) return (T)Enum.ToObject(typeof(T), value.Long);
        if (typeof(T) == typeof(float) || typeof(T) == typeof(double))
            return (T)System.Convert.ChangeType(value.Double, typeof(T), CultureInfo.InvariantCulture);
        if (typeof(T).IsPrimitive) return (T)System.Convert.ChangeType(value.Long, typeof(T), CultureInfo.InvariantCulture);
        if (value.Table is { State: { } lua } fields && Records<T>.CanBeMade) return (T)lua.MakeRecord(typeof(T), fields);
        return (value.Table is { } table ? FromTable(default(T), table) : value.Object) is T found ? found : default;
    }

    /// <summary>The game's records that a script may write down as a table of their fields.</summary>
    static class Records<T>
    {
        public static readonly bool CanBeMade = Fitting.IsWritable(typeof(T));
    }

    /// <summary>Sets the fields as a script would, and fails as it would.</summary>
    object MakeRecord(Type type, LuaTable fields)
    {
        var record = Activator.CreateInstance(type)!;
        foreach (var (key, value) in fields.Pairs())
        {
            Objects.Push(record);
            PushAny(key.Object);
            PushAny(value.Object);
            SetChecked();
        }
        return record;
    }

    static object FromTable(object? kind, LuaTable table) => kind switch
    {
        Vector2 => table.Vector.AsVector2(),
        Vector3 => table.Vector.AsVector3(),
        Vector4 => table.Vector,
        Quaternion => table.Vector.AsQuaternion(),
        _ => table,
    };

    internal ArgumentException Wrong(int index, string wanted) => new($"argument {index} should be {wanted}, but is {Describe(index)}");

    internal string Describe(int index) => Lua.lua_type(L, index) switch
    {
        Lua.None => "missing",
        Lua.Nil => "nil",
        Lua.Boolean => "a truth value",
        Lua.Number => "a number",
        Lua.String => "a text",
        Lua.Table => "a table",
        Lua.Function => "a function",
        Lua.Userdata => Objects.Get(index) is { } found ? NameOf(found.GetType()) : "destroyed",
        _ => "something else",
    };

    static string NameOf(Type type) => type.Name;

    // ---- fields

    /// <summary>Replaces a table and a key on the stack by the field's value, and takes that.</summary>
    internal LuaValue TakeField()
    {
        GetField();
        var value = Read(-1);
        Drop(1);
        return value;
    }

    internal byte[]? TakeBytes()
    {
        GetField();
        var bytes = ReadBytes(-1);
        Drop(1);
        return bytes;
    }

    void GetField()
    {
        // The key is kept for a table that has to be asked.
        Lua.lua_pushvalue(L, -1);
        Lua.lua_rawget(L, -3);
        if (Lua.lua_type(L, -1) == Lua.Nil && Lua.lua_getmetatable(L, -3) != 0)
        {
            Drop(2);
            CallKept(_get, 2, 1);
            return;
        }
        Lua.lua_insert(L, -3);
        Drop(2);
    }

    /// <summary>Sets the field of a table from the table, the key and the value on the stack.</summary>
    internal void SetField()
    {
        if (Lua.lua_getmetatable(L, -3) != 0)
        {
            Drop(1);
            SetChecked();
            return;
        }
        Lua.lua_rawset(L, -3);
        Drop(1);
    }

    /// <summary>The same for a key that may be none, or no number: only a script can bear the error.</summary>
    internal void SetChecked() => CallKept(_set, 3, 0);

    /// <summary>Calls one of the bridge's functions with what is on the stack, and leaves its results there.</summary>
    void CallKept(int function, int arguments, int results)
    {
        var bottom = Lua.lua_gettop(L) - arguments;
        PushKept(_traceback);
        Lua.lua_insert(L, bottom + 1);
        PushKept(function);
        Lua.lua_insert(L, bottom + 2);
        var status = Protected(arguments, results, bottom + 1);
        if (status != 0)
        {
            var fault = Read(-1);
            Leave(bottom);
            throw Error(fault);
        }
        Lua.lua_remove(L, bottom + 1);
        Leave(bottom + results);
        if (L == 0) throw new LuaException("the scripts have ended");
    }

    /// <summary>Gets ready to call a table's own function with the table first; false when it has none.</summary>
    internal bool BeginMethod(LuaTable table, string name)
    {
        BeginCall();
        Push(table);
        PushText(name);
        GetField();
        if (Lua.lua_type(L, -1) == Lua.Function)
        {
            Push(table);
            return true;
        }
        Drop(2);
        return false;
    }
}
