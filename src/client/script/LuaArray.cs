namespace Lanternway.Client.Script;

/// <summary>A list that a script keeps behind two functions, getSize and getItem.</summary>
public sealed class LuaArray(LuaTable lt)
{
    /// <summary>More than anybody scrolls through. A wrong size must not fill the memory.</summary>
    const int Longest = 100_000;

    public List<object?> toListObject()
    {
        var count = lt.Invoke("getSize").Int;
        if (count > Longest) throw new InvalidOperationException($"a list of {count} items is too long");
        var items = new List<object?>();
        for (var i = 1; i <= count; i++) items.Add(lt.Invoke("getItem", i).Object);
        return items;
    }
}
