namespace Lanternway.Client.Script;

/// <summary>A list that a script keeps behind two functions, getSize and getItem.</summary>
public sealed class LuaArray(LuaTable lt)
{
    public List<object?> toListObject()
    {
        var count = lt.Invoke("getSize").Int;
        var items = new List<object?>();
        for (var i = 1; i <= count; i++) items.Add(lt.Invoke("getItem", i).Object);
        return items;
    }
}
