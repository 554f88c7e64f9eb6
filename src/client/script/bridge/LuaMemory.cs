using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lanternway.Client.Script;

/// <summary>Where a state's memory comes from: Lua's own pool, which gives no piece above a size. The modules beside Lua reckon sizes in
/// 32 bits and would write behind the end of what they get.</summary>
static unsafe class LuaMemory
{
    public const int LargestPiece = 128 << 20;

    static delegate* unmanaged[Cdecl, SuppressGCTransition]<nint, nint, nint, nint, nint> _pool;

    public static void Begin(nint L)
    {
        _pool = (delegate* unmanaged[Cdecl, SuppressGCTransition]<nint, nint, nint, nint, nint>)Lua.lua_getallocf(L, out var pool);
        Lua.lua_setallocf(L, &Allocate, pool);
    }

    /// <summary>Before a state is closed: only then does Lua free the pool, too.</summary>
    public static void End(nint L)
    {
        _ = Lua.lua_getallocf(L, out var pool);
        Lua.lua_setallocf(L, (delegate* unmanaged[Cdecl]<nint, nint, nint, nint, nint>)_pool, pool);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint Allocate(nint pool, nint piece, nint oldSize, nint size) => size is < 0 or > LargestPiece ? 0 : _pool(pool, piece, oldSize, size);
}
