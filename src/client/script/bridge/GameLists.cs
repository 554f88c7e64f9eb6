using System.Collections;
using System.Reflection;

namespace Lanternway.Client.Script;

/// <summary>What scripts read of the game's lists, and of whatever else has numbered parts.</summary>
static class GameLists
{
    /// <summary>Counted from 0, as in the game; null behind the end of a list.</summary>
    public static object? At(object? from, int index) => from switch
    {
        LuaValue[] results => index >= 0 && index < results.Length ? results[index].Object : null,
        IList list => index >= 0 && index < list.Count ? list[index] : null,
        _ => from != null && LuaBinder.Seen(from.GetType()).GetProperty("Item", [typeof(int)]) is { } parts
            ? parts.GetValue(from, BindingFlags.DoNotWrapExceptions, null, [index], null)
            : throw new ArgumentException($"{from?.GetType().Name} has no part {index}"),
    };

    public static int CountOf(object? list) =>
        list is ICollection items ? items.Count : throw new ArgumentException($"{list?.GetType().Name} is no list");
}
