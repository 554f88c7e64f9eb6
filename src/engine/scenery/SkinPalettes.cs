using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>The bones of all skins that are seen in a frame, in one buffer: one upload, and a place in it for each draw.</summary>
sealed class SkinPalettes
{
    const int BlockRows = SkinnedRenderer.MostBones * 3;

    Vector4[] _rows = new Vector4[BlockRows * 16];
    int _used, _end, _align = 16;
    bool _isStale;
    uint _buffer;
    int _generation;
    long _frame;

    public void Add(SkinnedRenderer skin)
    {
        if (_frame != Gpu.Frames) (_frame, _used) = (Gpu.Frames, 0);
        if (skin.PaletteFrame == _frame) return;
        skin.PaletteFrame = _frame;
        skin.PaletteStart = _used;
        var rows = Math.Min(skin.Bones.Count, SkinnedRenderer.MostBones) * 3;
        // The last skin's block reaches as far as the longest would.
        _end = _used + BlockRows;
        if (_end > _rows.Length) Array.Resize(ref _rows, _rows.Length * 2);
        skin.WritePalette(_rows.AsSpan(_used, rows));
        _used += (rows + _align - 1) / _align * _align;
        _isStale = true;
    }

    public unsafe void Upload(GL gl)
    {
        if (_generation != Gpu.Generation)
        {
            _generation = Gpu.Generation;
            _buffer = gl.GenBuffer();
            _align = Math.Max(1, gl.GetInteger(GetPName.UniformBufferOffsetAlignment) / 16);
            _isStale = true;
        }
        if (!_isStale) return;
        _isStale = false;
        gl.BindBuffer(BufferTargetARB.UniformBuffer, _buffer);
        fixed (Vector4* p = _rows) gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)(_end * 16), p, BufferUsageARB.StreamDraw);
    }

    public void Bind(GL gl, SkinnedRenderer skin) =>
        gl.BindBufferRange(BufferTargetARB.UniformBuffer, 1, _buffer, skin.PaletteStart * 16, BlockRows * 16);
}
