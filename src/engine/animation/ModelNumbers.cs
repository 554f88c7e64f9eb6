/*
 * Gives the rows of one glTF accessor as Vector4s, whatever width and number type they are stored
 * in. The constructor works out width, number size, scale and stride, and checks once that the
 * last row fits; the indexer then cuts out a row and converts it. ModelReader's AddTriangles makes
 * one for each corner attribute and one for plain indices. Being a ref struct over the buffer's
 * bytes, it can't be kept in a class's field or captured by a lambda.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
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
    readonly float _unit = 1;

    /// <param name="accessor">Null for numbers that aren't there: every row is then as in <paramref name="rest"/>.</param>
    /// <param name="rest">What a shorter row lacks.</param>
    /// <exception cref="InvalidDataException">The numbers are cut off, or aren't stored plainly.</exception>
    public ModelNumbers(Accessor? accessor, Vector4 rest = default)
    {
        _rest = rest;
        // Width and Count stay 0 here, and width 0 is what the indexer takes as the sign to answer
        // with the rest.
        if (accessor == null) return;
        if (accessor.IsSparse || accessor.SourceBufferView is not { } view) throw new InvalidDataException("its numbers are stored in pieces");
        (_kind, Count) = (accessor.Encoding, accessor.Count);
        _width = accessor.Dimensions switch
        {
            DimensionType.SCALAR => 1, DimensionType.VEC2 => 2, DimensionType.VEC3 => 3, DimensionType.VEC4 => 4,
            _ => throw new InvalidDataException($"corners have no {accessor.Dimensions}"),
        };
        _size = _kind switch { EncodingType.FLOAT or EncodingType.UNSIGNED_INT => 4, EncodingType.SHORT or EncodingType.UNSIGNED_SHORT => 2, _ => 1 };
        // Normalized whole numbers are shares of 1: a stored byte of 255 reads as 1. Without the
        // flag the unit stays 1, so joint 7 stays 7.
        if (accessor.Normalized) _unit = 1f / _kind switch { EncodingType.UNSIGNED_SHORT => 65535, EncodingType.SHORT => 32767,
            EncodingType.BYTE => 127, _ => 255 };
        // A view without a stride has its rows packed: three floats take 12 bytes.
        _stride = view.ByteStride > 0 ? view.ByteStride : _size * _width;
        _bytes = view.Content.AsSpan(accessor.ByteOffset);
        // The last row needs its own bytes only, not a whole stride: 10 rows of 12 bytes, 32
        // apart, need 9 * 32 + 12 = 300. The long keeps a huge count from overflowing past this
        // check.
        if ((Count - 1L) * _stride + _size * _width > _bytes.Length) throw new InvalidDataException("its numbers are cut off");
    }

    public int Count { get; }

    public Vector4 this[int row]
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get
        {
            if (_width == 0) return _rest;
            var at = _bytes.Slice(row * _stride, _size * _width);
            // Only floats can be copied as they lie; other kinds are converted number by number.
            if (_kind != EncodingType.FLOAT) return new(Number(at, 0, _rest.X), Number(at, 1, _rest.Y), Number(at, 2, _rest.Z), Number(at, 3, _rest.W));
            return _width switch
            {
                4 => MemoryMarshal.Read<Vector4>(at),
                3 => new(MemoryMarshal.Read<Vector3>(at), _rest.W),
                2 => new(MemoryMarshal.Read<Vector2>(at), _rest.Z, _rest.W),
                _ => _rest with { X = MemoryMarshal.Read<float>(at) },
            };
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    float Number(ReadOnlySpan<byte> row, int place, float rest) => place >= _width ? rest : _kind switch
    {
        EncodingType.UNSIGNED_SHORT => MemoryMarshal.Read<ushort>(row[(place * 2)..]) * _unit,
        EncodingType.SHORT => MemoryMarshal.Read<short>(row[(place * 2)..]) * _unit,
        EncodingType.UNSIGNED_INT => MemoryMarshal.Read<uint>(row[(place * 4)..]),
        EncodingType.BYTE => (sbyte)row[place] * _unit,
        _ => row[place] * _unit,
    };
}
