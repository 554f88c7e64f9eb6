using System.Collections.Concurrent;

namespace Lanternway.Client.Script;

/// <summary>A script's function. A call takes up to eight values of any type, makes no garbage, and fails with a
/// <see cref="LuaException"/> when the script does.</summary>
public sealed class LuaFunction : LuaReference
{
    static readonly ConcurrentDictionary<Type, System.Reflection.MethodInfo> Callers = [];

    // One or two kinds at most: a script's function is a click handler, or a listener.
    Delegate[] _callbacks = [];

    internal LuaFunction(LuaState state, int key, nint address) : base(state, key, address) { }

    public LuaValue Call() => Begin() is { } lua ? lua.Call(0) : default;

    public LuaValue Call<T1>(T1 a) => Begin() is { } lua ? lua.With(a).Call(1) : default;

    public LuaValue Call<T1, T2>(T1 a, T2 b) => Begin() is { } lua ? lua.With(a).With(b).Call(2) : default;

    public LuaValue Call<T1, T2, T3>(T1 a, T2 b, T3 c) => Begin() is { } lua ? lua.With(a).With(b).With(c).Call(3) : default;

    public LuaValue Call<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d) =>
        Begin() is { } lua ? lua.With(a).With(b).With(c).With(d).Call(4) : default;

    public LuaValue Call<T1, T2, T3, T4, T5>(T1 a, T2 b, T3 c, T4 d, T5 e) =>
        Begin() is { } lua ? lua.With(a).With(b).With(c).With(d).With(e).Call(5) : default;

    public LuaValue Call<T1, T2, T3, T4, T5, T6>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f) =>
        Begin() is { } lua ? lua.With(a).With(b).With(c).With(d).With(e).With(f).Call(6) : default;

    public LuaValue Call<T1, T2, T3, T4, T5, T6, T7>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g) =>
        Begin() is { } lua ? lua.With(a).With(b).With(c).With(d).With(e).With(f).With(g).Call(7) : default;

    public LuaValue Call<T1, T2, T3, T4, T5, T6, T7, T8>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h) =>
        Begin() is { } lua ? lua.With(a).With(b).With(c).With(d).With(e).With(f).With(g).With(h).Call(8) : default;

    /// <summary>Calls with a list of values and gives all results; none when the state has ended.</summary>
    public LuaValue[] CallAll(ReadOnlySpan<object?> arguments)
    {
        if (Begin() is not { } lua) return [];
        foreach (var argument in arguments) lua.PushAny(argument);
        return lua.CallAll(arguments.Length);
    }

    LuaState? Begin()
    {
        if (State is not { } lua) return null;
        lua.BeginCall();
        lua.PushKept(Key);
        return lua;
    }

    // ---- as a callback of the game's

    /// <summary>The function as a delegate, always the same one, so that a listener can be found again.</summary>
    internal Delegate ToDelegate(Type type)
    {
        foreach (var callback in _callbacks)
            if (callback.GetType() == type) return callback;
        var made = Delegate.CreateDelegate(type, this, Callers.GetOrAdd(type, FindCaller));
        _callbacks = [.. _callbacks, made];
        return made;
    }

    static System.Reflection.MethodInfo FindCaller(Type type)
    {
        var shape = type.GetMethod("Invoke")!;
        Type[] types = [.. shape.GetParameters().Select(static parameter => parameter.ParameterType)];
        var answers = shape.ReturnType != typeof(void);
        if (answers) types = [.. types, shape.ReturnType];
        var name = answers ? nameof(Ask) : nameof(Tell);
        foreach (var method in typeof(LuaFunction).GetMethods(System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic))
        {
            if (method.Name != name || method.GetGenericArguments().Length != types.Length) continue;
            return types.Length == 0 ? method : method.MakeGenericMethod(types);
        }
        throw new NotSupportedException($"A script's function can't stand in for {type.Name}");
    }

    void Tell() => Call();
    void Tell<T1>(T1 a) => Call(a);
    void Tell<T1, T2>(T1 a, T2 b) => Call(a, b);
    void Tell<T1, T2, T3>(T1 a, T2 b, T3 c) => Call(a, b, c);
    void Tell<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d) => Call(a, b, c, d);
    void Tell<T1, T2, T3, T4, T5>(T1 a, T2 b, T3 c, T4 d, T5 e) => Call(a, b, c, d, e);

    TResult? Ask<TResult>() => LuaState.Convert<TResult>(Call());
    TResult? Ask<T1, TResult>(T1 a) => LuaState.Convert<TResult>(Call(a));
    TResult? Ask<T1, T2, TResult>(T1 a, T2 b) => LuaState.Convert<TResult>(Call(a, b));
    TResult? Ask<T1, T2, T3, TResult>(T1 a, T2 b, T3 c) => LuaState.Convert<TResult>(Call(a, b, c));
}
