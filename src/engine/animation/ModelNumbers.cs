using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using SharpGLTF.Schema2;

namespace Lanternway.Engine;

/// <summary>A model file's rows of numbers, read straight from its bytes: a map has millions of them, and the library's own
/// lists take several times as long.</summary>
readonly ref struct ModelNumbers
{
    readonly ReadOnlySpan<byte> _bytes;
    readonly Vector4 _rest;
    readonly EncodingType _kind;
    readonly int _width, _size, _stride;
    readonly bool _isShare;

    /// <param name="accessor">Null for numbers that aren't there: every row is then as in <paramref name="rest"/>.</param>
    /// <param name="rest">What a shorter row lacks.</param>
    /// <exception cref="InvalidDataException">The numbers are cut off, or aren't stored plainly.</exception>
    public ModelNumbers(Accessor? accessor, Vector4 rest = default)
    {
        _rest = rest;
        if (accessor == null) return;
        if (accessor.IsSparse || accessor.SourceBufferView is not { } view) throw new InvalidDataException("its numbers are stored in pieces");
        (_kind, _isShare, Count) = (accessor.Encoding, accessor.Normalized, accessor.Count);
        _width = accessor.Dimensions switch
        {
            DimensionType.SCALAR => 1, DimensionType.VEC2 => 2, DimensionType.VEC3 => 3, DimensionType.VEC4 => 4,
            _ => throw new InvalidDataException($"corners have no {accessor.Dimensions}"),
        };
        _size = _kind switch { EncodingType.FLOAT or EncodingType.UNSIGNED_INT => 4, EncodingType.SHORT or EncodingType.UNSIGNED_SHORT => 2, _ => 1 };
        _stride = view.ByteStride > 0 ? view.ByteStride : _size * _width;
        _bytes = view.Content.AsSpan(accessor.ByteOffset);
        if ((Count - 1L) * _stride + _size * _width > _bytes.Length) throw new InvalidDataException("its numbers are cut off");
    }

    public int Count { get; }

    public Vector4 this[int row]
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get
        {
            var numbers = _rest;
            for (var i = 0; i < _width; i++) numbers[i] = Number(_bytes[(row * _stride + i * _size)..]);
            return numbers;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    float Number(ReadOnlySpan<byte> at) => _kind switch
    {
        EncodingType.FLOAT => BinaryPrimitives.ReadSingleLittleEndian(at),
        EncodingType.UNSIGNED_SHORT => BinaryPrimitives.ReadUInt16LittleEndian(at) / (_isShare ? 65535f : 1),
        EncodingType.SHORT => BinaryPrimitives.ReadInt16LittleEndian(at) / (_isShare ? 32767f : 1),
        EncodingType.UNSIGNED_INT => BinaryPrimitives.ReadUInt32LittleEndian(at),
        EncodingType.BYTE => (sbyte)at[0] / (_isShare ? 127f : 1),
        _ => at[0] / (_isShare ? 255f : 1),
    };
}
