using System.Reflection;

namespace Lanternway.Client.Script;

/// <summary>The methods of one name. The arguments' number and types choose among them.</summary>
/// <param name="first">The stack index of the first argument.</param>
sealed class Overloads(MethodBase[] methods, int first)
{
    readonly Candidate[] _candidates = [.. methods.Select(method => new Candidate(method, first))];

    public int Call(LuaState lua)
    {
        if (_candidates.Length == 1) return _candidates[0].Call(lua);
        Candidate? best = null;
        var bestFit = 0;
        foreach (var candidate in _candidates)
        {
            var fit = candidate.Fit(lua);
            if (fit > bestFit) (best, bestFit) = (candidate, fit);
        }
        if (best != null) return best.Call(lua);
        var given = Enumerable.Range(first, Math.Max(0, Lua.lua_gettop(lua.L) - first + 1)).Select(lua.Describe);
        throw new ArgumentException($"{methods[0].Name} takes other arguments than {string.Join(", ", given)}");
    }
}
