using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SharpGLTF.Schema2;

namespace Lanternway.Engine;

/// <summary>Reads a model file's rows of numbers straight from its bytes. A map has millions of them, and the library's
/// own lists look each one up by itself.</summary>
static class ModelNumbers
{
    /// <summary>A row for each corner; what the file doesn't give is as in <paramref name="rest"/>. Null without a stream.</summary>
    /// <exception cref="InvalidDataException">The numbers aren't stored plainly.</exception>
    // Runs once for each map and must not wait for the compiler to find out that it is hot.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Vector4[]? Read(Accessor? accessor, Vector4 rest)
    {
        if (accessor == null) return null;
        if (accessor.IsSparse || accessor.SourceBufferView is not { } view) throw new InvalidDataException("its numbers are stored in pieces");
        var (kind, width) = (accessor.Encoding, Width(accessor.Dimensions));
        var size = kind switch { EncodingType.FLOAT or EncodingType.UNSIGNED_INT => 4, EncodingType.SHORT or EncodingType.UNSIGNED_SHORT => 2, _ => 1 };
        var stride = view.ByteStride > 0 ? view.ByteStride : size * width;
        var bytes = view.Content.AsSpan(accessor.ByteOffset);
        if ((long)accessor.Count * stride > bytes.Length + stride) throw new InvalidDataException("its numbers are cut off");
        var rows = new Vector4[accessor.Count];
        Array.Fill(rows, rest);
        var numbers = MemoryMarshal.Cast<Vector4, float>(rows.AsSpan());
        for (var i = 0; i < rows.Length; i++)
            for (var j = 0; j < width; j++)
                numbers[i * 4 + j] = Number(bytes[(i * stride + j * size)..], kind, accessor.Normalized);
        return rows;
    }

    static int Width(DimensionType dimensions) => dimensions switch
    {
        DimensionType.SCALAR => 1, DimensionType.VEC2 => 2, DimensionType.VEC3 => 3, DimensionType.VEC4 => 4,
        _ => throw new InvalidDataException($"corners have no {dimensions}"),
    };

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static float Number(ReadOnlySpan<byte> at, EncodingType kind, bool isShare) => kind switch
    {
        EncodingType.FLOAT => BinaryPrimitives.ReadSingleLittleEndian(at),
        EncodingType.UNSIGNED_SHORT => BinaryPrimitives.ReadUInt16LittleEndian(at) / (isShare ? 65535f : 1),
        EncodingType.SHORT => BinaryPrimitives.ReadInt16LittleEndian(at) / (isShare ? 32767f : 1),
        EncodingType.UNSIGNED_INT => BinaryPrimitives.ReadUInt32LittleEndian(at),
        EncodingType.BYTE => (sbyte)at[0] / (isShare ? 127f : 1),
        _ => at[0] / (isShare ? 255f : 1),
    };
}
