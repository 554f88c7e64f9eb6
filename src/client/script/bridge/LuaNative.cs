namespace Lanternway.Client.Script;

/// <summary>A method of the game's that scripts can call: it reads its arguments from the stack, pushes its results and tells
/// how many they are. It serves all states.</summary>
sealed class LuaNative
{
    static Func<LuaState, int>[] _all = new Func<LuaState, int>[256];
    static int _count;

    public LuaNative(Func<LuaState, int> call)
    {
        if (_count == _all.Length) Array.Resize(ref _all, _count * 2);
        Number = _count;
        _all[_count++] = call;
    }

    /// <summary>With one result, or nil where the method pushes none.</summary>
    public LuaNative(Action<LuaState> call) : this(lua =>
    {
        lua.PushNil();
        call(lua);
        return 1;
    })
    {
    }

    public int Number { get; }

    public static int Call(int number, LuaState lua) => _all[number](lua);
}
