using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>The scripts' side of a thing: a table whose functions give it name, life bar, titles and dress. A script that fails
/// is logged and stops nothing.</summary>
/// <param name="kind">"ThingPlayer", "UserPlayer" or "Pet".</param>
sealed class Mirror(string kind)
{
    /// <summary>Null when the scripts gave none, and after the release.</summary>
    public LuaTable? Table { get; private set; } = Make(kind);

    static LuaTable? Make(string kind)
    {
        try { return LuaManager.instance.getFunction("genPlayerTable")?.Call(kind).Table; }
        catch (LuaException e)
        {
            Log.Exception(e, $"genPlayerTable({kind})");
            return null;
        }
    }

    public void Call(string function)
    {
        try { Table?.Invoke(function); }
        catch (LuaException e) { Log.Exception(e, $"{kind}.{function}"); }
    }

    public void Call<T>(string function, T a)
    {
        try { Table?.Invoke(function, a); }
        catch (LuaException e) { Log.Exception(e, $"{kind}.{function}"); }
    }

    public void Call<T1, T2>(string function, T1 a, T2 b)
    {
        try { Table?.Invoke(function, a, b); }
        catch (LuaException e) { Log.Exception(e, $"{kind}.{function}"); }
    }

    /// <summary>The table holds the thing, and the thing the table: this parts them.</summary>
    public void Release() => Table = null;
}
