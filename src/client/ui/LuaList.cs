using System.Collections;
using Lanternway.Client.Script;

namespace Lanternway.Client.UI;

/// <summary>A list of one kind that scripts hand to the game.</summary>
public sealed class LuaList
{
    public const int LIST_INT = 1, LIST_STR = 2, LIST_OBJ = 3;

    readonly IList? _list;

    /// <param name="kind">One of the LIST_ numbers. A given list of another kind's elements is not taken; a script's table is of any kind.</param>
    public LuaList(int kind, IList? list = null) => _list = kind switch
    {
        LIST_INT => Take<int>(list),
        LIST_STR => Take<string>(list),
        LIST_OBJ => Take<TabVO>(list),
        _ => null,
    };

    static List<T>? Take<T>(IList? list) => list switch
    {
        null => [],
        List<object?> mixed => [.. LuaState.Items<T>(mixed)!],
        _ => list as List<T>,
    };

    public int size => _list?.Count ?? 0;

    public void add(int item) => (_list as List<int>)?.Add(item);
    public void add(string item) => (_list as List<string>)?.Add(item);
    public void add(TabVO item) => (_list as List<TabVO>)?.Add(item);

    public void remove(int index) => _list?.RemoveAt(index);
    public void clear() => _list?.Clear();

    public IList? getList() => _list;
    public object? getValue(int index) => _list?[index];
    public object? this[int index] => getValue(index);
}
