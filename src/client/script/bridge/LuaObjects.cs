using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>The game's objects that the scripts of a state hold. While they hold one, it is always the same value to them,
/// so it can be compared and be a table's key.</summary>
/// <remarks>A script's value is a block with the number of a slot here. It tells when it is collected; the slot is then free.</remarks>
sealed unsafe class LuaObjects
{
    static readonly LuaNative Less = new(static lua => lua.PushBool(lua.ReadLong(1) < lua.ReadLong(2)));
    static readonly LuaNative Reckon = new(static lua => Result(lua, lua.ReadText(1), lua.Read(2), lua.Read(3)));

    /// <summary>Whole numbers stay exact; a quotient is a number like any other.</summary>
    static void Result(LuaState lua, string? sign, LuaValue a, LuaValue b)
    {
        var isWhole = sign != "/" && double.IsInteger(a.Double) && double.IsInteger(b.Double) && (sign != "%" || b.Long != 0);
        if (isWhole) lua.PushLong(sign switch
        {
            "+" => a.Long + b.Long,
            "-" => a.Long - b.Long,
            "*" => a.Long * b.Long,
            _ => (a.Long % b.Long + b.Long) % b.Long, // has the sign of what it is divided by
        });
        else lua.PushNumber(sign switch
        {
            "+" => a.Double + b.Double,
            "-" => a.Double - b.Double,
            "*" => a.Double * b.Double,
            "/" => a.Double / b.Double,
            _ => a.Double - Math.Floor(a.Double / b.Double) * b.Double,
        });
    }

    struct Slot
    {
        public object? Object;
        public ILiving? Living;

        /// <summary>The script's value. Blocks of others, such as files, can't pass for ours.</summary>
        public int* Block;
    }

    /// <summary>Objects are told apart by themselves, large numbers by their value.</summary>
    sealed class ByIdentity : IEqualityComparer<object>
    {
        public new bool Equals(object? a, object? b) => a == b || a is long left && b is long right && left == right;
        public int GetHashCode(object value) => value is long number ? number.GetHashCode() : RuntimeHelpers.GetHashCode(value);
    }

    // By number, for the scripts' garbage collector.
    static readonly List<LuaObjects?> All = [];

    readonly LuaState _lua;
    readonly int _number, _values;
    readonly Dictionary<object, int> _slots = new(new ByIdentity());
    readonly Stack<int> _free = [];
    Slot[] _slot = new Slot[256];
    int _count, _swept, _longMeta;

    public LuaObjects(LuaState lua)
    {
        _lua = lua;
        lock (All)
        {
            _number = All.Count;
            All.Add(this);
        }
        // The scripts' values by slot, as long as the scripts hold them.
        _values = lua.KeepTable(weak: true);
    }

    public IEnumerable<(int Id, object Object)> Held
    {
        get
        {
            for (var i = 0; i < _count; i++)
                if (_slot[i].Object is { } held) yield return (i, held);
        }
    }

    public void Begin(LuaTable game)
    {
        _longMeta = NewMeta();
        game["long"].Function!.Call(_lua.TakeKept(_longMeta), Less, Reckon, LuaClasses.Print);
    }

    public void End() => All[_number] = null;

    // ---- to scripts

    public void Push(object value) => Push(value, 0);
    public void PushLong(long value) => Push(value, _longMeta);

    void Push(object value, int meta)
    {
        var L = _lua.L;
        Lua.lua_rawgeti(L, Lua.Registry, _values);
        if (_slots.TryGetValue(value, out var slot))
        {
            Lua.lua_rawgeti(L, -1, slot);
            if (Lua.lua_type(L, -1) == Lua.Userdata)
            {
                Lua.lua_remove(L, -2);
                return;
            }
            // Collected, but not reported yet: the old slot frees itself.
            _lua.Drop(1);
        }
        if (meta == 0) meta = _lua.Classes.MetaOf(value.GetType());
        Sweep();
        Create(value, meta);
        Lua.lua_remove(L, -2);
    }

    /// <summary>Puts a new value above the table of values.</summary>
    void Create(object value, int meta)
    {
        var L = _lua.L;
        var slot = _free.TryPop(out var old) ? old : _count++;
        if (slot == _slot.Length) Array.Resize(ref _slot, slot * 2);
        var block = Lua.lua_newuserdata(L, 2 * sizeof(int));
        (block[0], block[1]) = (slot, _number);
        _slot[slot] = new() { Object = value, Living = value as ILiving, Block = block };
        _slots[value] = slot;
        Lua.lua_rawgeti(L, Lua.Registry, meta);
        Lua.lua_setmetatable(L, -2);
        Lua.lua_pushvalue(L, -1);
        Lua.lua_rawseti(L, -3, slot);
    }

    /// <summary>Lets go of things that were destroyed though scripts still hold them: what they hold in turn could never be
    /// collected otherwise. Two looks for each new object keep up.</summary>
    void Sweep()
    {
        for (var i = 0; i < 2 && _count > 0; i++)
        {
            _swept = (_swept + 1) % _count;
            if (_slot[_swept].Living is { IsAlive: false }) Forget(_swept);
        }
    }

    void Forget(int slot)
    {
        ref var gone = ref _slot[slot];
        if (gone.Object != null && _slots.TryGetValue(gone.Object, out var current) && current == slot) _slots.Remove(gone.Object);
        (gone.Object, gone.Living) = (null, null);
    }

    // ---- from scripts

    /// <summary>The object behind a value on the stack; null when it was destroyed, and for values of other makes.</summary>
    public object? Get(int index)
    {
        var block = Lua.lua_touserdata(_lua.L, index);
        if (block == null || Lua.lua_type(_lua.L, index) != Lua.Userdata) return null;
        var number = (uint)*block;
        if (number >= (uint)_count) return null;
        ref var slot = ref _slot[number];
        return slot.Block != block || slot.Living is { IsAlive: false } ? null : slot.Object;
    }

    /// <summary>A metatable, kept at the key returned, whose values tell when they are collected.</summary>
    public int NewMeta()
    {
        var key = _lua.KeepTable(weak: false);
        Lua.lua_rawgeti(_lua.L, Lua.Registry, key);
        _lua.PushText("__gc");
        Lua.lua_pushcclosure(_lua.L, &Collected, 0);
        Lua.lua_rawset(_lua.L, -3);
        _lua.Drop(1);
        return key;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Collected(nint L)
    {
        var block = Lua.lua_touserdata(L, 1);
        if (block == null) return 0;
        var slot = block[0];
        if (All[block[1]] is not { } owner || owner._slot[slot].Block != block) return 0;
        owner.Forget(slot);
        owner._slot[slot].Block = null;
        owner._free.Push(slot);
        return 0;
    }
}
