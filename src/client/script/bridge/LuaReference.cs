using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>Holds a script's function or table. The same one is always the same object here. It may outlive its state: then
/// it reads as none and calls nothing.</summary>
public abstract class LuaReference
{
    readonly LuaState _state;

    private protected LuaReference(LuaState state, int key, nint address) => (_state, Key, Address) = (state, key, address);

    ~LuaReference() => _state.References.Release(Address, Key);

    /// <summary>Its place in the state's registry.</summary>
    internal int Key { get; }

    internal nint Address { get; }

    /// <summary>Null when the state has ended, and on other threads than the game's: nothing may run beside the scripts.</summary>
    internal LuaState? State => _state.IsOpen && Loop.IsHere ? _state : null;

    /// <summary>Whether the state still runs.</summary>
    public bool IsAlive => _state.IsOpen;
}
