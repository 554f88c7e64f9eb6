using System.Reflection;

namespace Lanternway.Client.Script;

/// <summary>One of the methods that a call may mean, compiled when it is first chosen.</summary>
sealed class Candidate
{
    readonly MethodBase _method;
    readonly int _first, _needed;
    readonly Fitting[] _parameters;
    readonly bool _takesRest;
    readonly Dictionary<Type, Func<LuaState, int>>? _byClass;
    Func<LuaState, int>? _call;

    public Candidate(MethodBase method, int first)
    {
        (_method, _first) = (method, first);
        var parameters = method.GetParameters();
        _takesRest = parameters.LastOrDefault()?.IsDefined(typeof(ParamArrayAttribute)) == true;
        _parameters = [.. parameters.Select(static parameter => new Fitting(parameter.ParameterType))];
        // Scripts may leave out what comes last and only gives something back.
        _needed = Array.FindLastIndex(parameters, static parameter => !parameter.HasDefaultValue && !MethodCompiler.IsOutput(parameter)) + (_takesRest ? 0 : 1);
        // Get<Label>() is node:Get(Label) to scripts.
        if (method.IsGenericMethodDefinition) _byClass = [];
    }

    public int Call(LuaState lua) => _byClass == null ? (_call ??= MethodCompiler.Method(_method, _first))(lua) : CallFor(lua, lua.ReadClass(_first));

    int CallFor(LuaState lua, Type? type)
    {
        if (type == null) throw lua.Wrong(_first, "a class");
        if (!_byClass!.TryGetValue(type, out var call))
            call = _byClass[type] = MethodCompiler.Method(((MethodInfo)_method).MakeGenericMethod(type), _first + 1);
        return call(lua);
    }

    /// <summary>How well the arguments fit; 0 when they don't.</summary>
    public int Fit(LuaState lua)
    {
        var first = _first;
        if (_byClass != null && lua.Read(first++).Object is not Type) return 0;
        var given = Lua.lua_gettop(lua.L) - first + 1;
        if (given < _needed || given > _parameters.Length && !_takesRest) return 0;
        // Of two that fit alike, the one without parameters left over is meant.
        var sum = 1000 - Math.Abs(_parameters.Length - given);
        for (var i = 0; i < given; i++)
        {
            var fit = _takesRest && i >= _parameters.Length - 1 ? 1 : _parameters[i].Of(lua, first + i);
            if (fit == 0) return 0;
            sum += fit * 10;
        }
        return sum;
    }
}
