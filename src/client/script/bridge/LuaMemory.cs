using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lanternway.Client.Script;

/// <summary>Where a state's memory comes from: Lua's own pool, which gives scripts no piece above a size. The modules beside Lua reckon sizes
/// in 32 bits and would write behind the end of what they get.</summary>
/// <remarks>The limit holds only while scripts run: they can bear the error, the game's own calls can't.</remarks>
sealed unsafe class LuaMemory
{
    public const int LargestPiece = 128 << 20;

    static readonly nint Limited = (nint)(delegate* unmanaged[Cdecl]<nint, nint, nint, nint, nint>)&Allocate;

    // Lua's own function, the same for all states, and what it takes from.
    static nint _allocate;
    readonly nint _pool;

    public LuaMemory(nint L) => _allocate = Lua.lua_getallocf(L, out _pool);

    public void Limit(nint L) => Lua.lua_setallocf(L, Limited, _pool);
    public void Free(nint L) => Lua.lua_setallocf(L, _allocate, _pool);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint Allocate(nint pool, nint piece, nint oldSize, nint size) => size is < 0 or > LargestPiece ? 0
        : ((delegate* unmanaged[Cdecl, SuppressGCTransition]<nint, nint, nint, nint, nint>)_allocate)(pool, piece, oldSize, size);
}
