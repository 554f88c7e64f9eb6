using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>The bones of all skins that are seen in a frame, in one buffer: one upload, and a place in it for each draw. A draw sees
/// as many skins as fit into a block, one behind the other.</summary>
sealed class SkinPalettes
{
    const int RowBytes = 16;

    Vector4[] _rows = [];
    int _used, _end, _align = 16;
    bool _isStale;
    uint _buffer;
    long _frame, _pass;

    /// <summary>A new connection to the graphics card.</summary>
    public void Make(GL gl)
    {
        _buffer = gl.GenBuffer();
        _align = Math.Max(1, gl.GetInteger(GetPName.UniformBufferOffsetAlignment) / RowBytes);
        _frame = -1;
    }

    /// <summary>Another camera looks. What others have seen in this frame stays: they may draw it later.</summary>
    public void Begin()
    {
        _pass++;
        if (_frame != Gpu.Frames) (_frame, _used) = (Gpu.Frames, 0);
    }

    /// <param name="lights">The numbers of the lights that reach it, a byte each.</param>
    public void Add(SkinnedRenderer skin, ulong lights, int lightCount)
    {
        if (skin.PalettePass == _pass) return;
        var rows = 1 + Math.Min(skin.Bones.Count, SkinnedRenderer.MostBones) * 3;
        (skin.PalettePass, skin.PaletteStart, skin.PaletteRows) = (_pass, _used, (rows + _align - 1) / _align * _align);
        // The last skin's block reaches as far as any.
        _end = _used + Gpu.BlockRows;
        if (_end > _rows.Length) Array.Resize(ref _rows, _end * 2);
        _rows[_used] = new(Pack((uint)lights), Pack((uint)(lights >> 32)), lightCount, 0);
        skin.WritePalette(_rows.AsSpan(_used + 1, rows - 1));
        _used += skin.PaletteRows;
        _isStale = true;
    }

    /// <summary>Four small numbers as the bits of one that no card takes for 0.</summary>
    static float Pack(uint lights) => BitConverter.UInt32BitsToSingle(lights | 0x40000000);

    public void Upload(GL gl)
    {
        if (!_isStale) return;
        _isStale = false;
        gl.BindBuffer(BufferTargetARB.UniformBuffer, _buffer);
        Gpu.Fill<Vector4>(BufferTargetARB.UniformBuffer, _rows.AsSpan(0, _end));
    }

    public void Bind(GL gl, SkinnedRenderer skin) =>
        gl.BindBufferRange(BufferTargetARB.UniformBuffer, 1, _buffer, skin.PaletteStart * RowBytes, (nuint)(Gpu.BlockRows * RowBytes));
}
