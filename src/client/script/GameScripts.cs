using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>Calls the game's scripts from places that go on whatever a script does: an error is logged, with its
/// traceback, and gives nothing.</summary>
public static class GameScripts
{
    public static void Run(string module, string function, params object?[] arguments) =>
        Guard(() => LuaManager.instance.playLua(module, function, arguments), function);

    /// <summary>One of the services that the scripts offer under a name of their own.</summary>
    public static object? Ask(string service, params object?[] arguments) =>
        Guard(() => LuaManager.instance.callCore("call_lua_func", [service, .. arguments]).Object, service);

    /// <summary>A global function by its dotted name.</summary>
    public static void Call(string function) => Guard(() => LuaManager.instance.getFunction(function)?.Call(), function);

    static T? Guard<T>(Func<T?> call, string name)
    {
        try { return call(); }
        catch (LuaException e)
        {
            Log.Exception(e, $"script {name}");
            return default;
        }
    }
}
