/*
 * Scores how well one argument on the Lua stack suits one parameter, so that Candidate.Fit can
 * weigh overloads against each other. The constructor strips ref and nullable from the type and
 * has Choose pick a scoring function once; Of then runs it for each call. Nothing is converted
 * here: MethodCompiler's code reads the arguments once a method is chosen.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>Tells how well a script's value suits a parameter.</summary>
sealed class Fitting
{
    /// <summary>
    /// Candidate.Fit adds ten times each score and rejects the call on 0, so No has to stay 0.
    /// </summary>
    const int Exact = 9, Near = 7, Loose = 4, Possible = 2, No = 0;

    readonly Type _type;
    readonly Func<LuaState, int, int> _fit;
    readonly bool _isOutput;

    public Fitting(Type type)
    {
        _isOutput = type.IsByRef;
        _type = type.IsByRef ? type.GetElementType()! : type;
        _type = Nullable.GetUnderlyingType(_type) ?? _type;
        _fit = Choose();
    }

    public int Of(LuaState lua, int index) => _isOutput && !lua.Has(index) ? Possible : _fit(lua, index);

    Func<LuaState, int, int> Choose()
    {
        if (_type == typeof(object)) return static (_, _) => 1;
        if (_type == typeof(bool)) return static (lua, index) => Lua.lua_type(lua.L, index) == Lua.Boolean ? Exact : No;
        if (_type == typeof(string)) return static (lua, index) => Lua.lua_type(lua.L, index) switch
        {
            Lua.String => Exact,
            Lua.Nil => Loose,
            Lua.Number => Possible,
            _ => No,
        };
        if (_type == typeof(byte[])) return static (lua, index) => Lua.lua_type(lua.L, index) is Lua.String ? Near : No;
        // Given 3, an int scores 9, a long 8, an enum 7 and a double 6; given 2.5, the double
        // scores 9, int and long 2. Floating and long types come before IsPrimitive, which holds
        // for them too.
        if (_type == typeof(float) || _type == typeof(double)) return static (lua, index) => OfNumber(lua, index, IsWhole(lua, index) ? Near - 1 : Exact);
        if (_type == typeof(long) || _type == typeof(ulong)) return OfLong;
        if (_type.IsPrimitive) return static (lua, index) => OfNumber(lua, index, FitsInt(lua, index) ? Exact : Possible);
        if (_type.IsEnum) return static (lua, index) => OfNumber(lua, index, Near);
        if (_type == typeof(Vector2) || _type == typeof(Vector3) || _type == typeof(Vector4) || _type == typeof(Quaternion))
            return static (lua, index) => Lua.lua_type(lua.L, index) == Lua.Table ? Near : No;
        return OfObject;
    }

    /// <summary>
    /// The fit passed in counts only for a real number; a string that reads as something other than
    /// 0 gets the lowest score.
    /// </summary>
    static int OfNumber(LuaState lua, int index, int fit) => Lua.lua_type(lua.L, index) switch
    {
        Lua.Number => fit,
        Lua.String when lua.Read(index).Double != 0 => 1,
        _ => No,
    };

    static int OfLong(LuaState lua, int index) =>
        Lua.lua_type(lua.L, index) == Lua.Userdata && lua.Read(index).Object is long ? Exact : OfNumber(lua, index, IsWhole(lua, index) ? Exact - 1 : Possible);

    static bool IsWhole(LuaState lua, int index) => double.IsInteger(Lua.lua_tonumber(lua.L, index));
    /// <summary>
    /// 3000000000 is whole but beyond int, so an int parameter gets Possible where a long gets 8.
    /// </summary>
    static bool FitsInt(LuaState lua, int index) => Lua.lua_tonumber(lua.L, index) is var number && number == (int)number;

    int OfObject(LuaState lua, int index) => Lua.lua_type(lua.L, index) switch
    {
        Lua.None => No,
        Lua.Nil => _type.IsValueType ? No : Loose,
        Lua.Function => _type.IsSubclassOf(typeof(Delegate)) || _type == typeof(LuaFunction) ? Exact : No,
        Lua.Table => OfTable(lua.Read(index).Object),
        _ => OfInstance(lua.Read(index).Object),
    };

    int OfTable(object? table)
    {
        // A class arrives as a Type and has to be sorted out first, or a LuaTable parameter would
        // take it.
        if (table is Type) return _type == typeof(Type) ? Exact : No;
        if (_type == typeof(LuaTable)) return Exact;
        if (_type.IsSZArray || MethodCompiler.ItemOf(_type) != null || MethodCompiler.IsMap(_type)) return Near;
        return IsWritable(_type) ? Loose : No;
    }

    /// <summary>Whether a script may write a record of this type as a table.</summary>
    public static bool IsWritable(Type type) => type.IsClass && !type.IsGenericType && !type.IsAssignableTo(typeof(Component))
        && (Fence.IsRecord(type) || LuaBinder.IsExported(type)) && type.GetConstructor([]) != null && type != typeof(object);

    /// <summary>
    /// Distance between classes isn't measured: overloads for a base class and for that one's base
    /// tie at Near.
    /// </summary>
    int OfInstance(object? value) => value switch
    {
        null => Loose,
        _ when value.GetType() == _type => Exact,
        _ when _type.IsInstanceOfType(value) => _type == typeof(IEnumerable) ? Possible : Near,
        _ => No,
    };
}
