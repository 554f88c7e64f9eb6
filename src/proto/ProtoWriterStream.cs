using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Lanternway.Proto;

/// <summary>
/// Builds message bodies. A body grows from the end of the block towards its beginning, last field first: when a
/// nested record is finished its length is known, so nothing is measured beforehand or moved afterwards.
/// </summary>
public sealed class ProtoWriterStream
{
    const int FirstBlock = 1024;
    const int MaxVarint = 10;
    const int MaxKeyed = 2 * MaxVarint; // a key and a varint

    const int Varint = 0, Delimited = 2, Fixed4 = 5;

    byte[] _block = new byte[FirstBlock];
    int _start = FirstBlock;

    /// <summary>The bytes written since <see cref="Clear"/>; valid until the next write.</summary>
    public ReadOnlySpan<byte> Written => _block.AsSpan(_start);

    public int Length => _block.Length - _start;

    /// <summary>Makes the writer ready for the next body. It keeps its block.</summary>
    public void Clear() => _start = _block.Length;

    public void Write(int field, int value)
    {
        if (value != 0) WriteKeyed(field, (ulong)(long)value); // negative numbers take ten bytes, there is no zigzag
    }

    public void Write(int field, long value)
    {
        if (value != 0) WriteKeyed(field, (ulong)value);
    }

    public void Write(int field, uint value)
    {
        if (value != 0) WriteKeyed(field, value);
    }

    public void Write(int field, ulong value)
    {
        if (value != 0) WriteKeyed(field, value);
    }

    public void Write(int field, bool value)
    {
        if (value) WriteKeyed(field, 1);
    }

    /// <summary>Floats are always written, 0 included.</summary>
    public void Write(int field, float value)
    {
        Reserve(MaxVarint + sizeof(float));
        _start -= sizeof(float);
        BinaryPrimitives.WriteSingleLittleEndian(_block.AsSpan(_start), value);
        PutKey(field, Fixed4);
    }

    public void Write(int field, string? value)
    {
        if (!string.IsNullOrEmpty(value)) WriteText(field, value);
    }

    public void Write(int field, byte[]? value)
    {
        if (value is not { Length: > 0 }) return;
        Reserve(value.Length + MaxKeyed);
        _start -= value.Length;
        value.CopyTo(_block, _start);
        PutLength(field, value.Length);
    }

    /// <summary>A record whose body is empty leaves no trace, neither here nor as an element of a list.</summary>
    public void Write(int field, ProtoMessage? value)
    {
        if (value == null) return;
        int before = Length;
        value.Serialize(this);
        int length = Length - before;
        if (length == 0) return;
        Reserve(MaxKeyed);
        PutLength(field, length);
    }

    public void Write(int field, List<int> values)
    {
        var span = CollectionsMarshal.AsSpan(values);
        for (int i = span.Length - 1; i >= 0; i--) WriteKeyed(field, (ulong)(long)span[i]);
    }

    public void Write(int field, List<long> values)
    {
        var span = CollectionsMarshal.AsSpan(values);
        for (int i = span.Length - 1; i >= 0; i--) WriteKeyed(field, (ulong)span[i]);
    }

    public void Write(int field, List<string> values)
    {
        var span = CollectionsMarshal.AsSpan(values);
        for (int i = span.Length - 1; i >= 0; i--) WriteText(field, span[i] ?? "");
    }

    public void Write<T>(int field, List<T> values) where T : ProtoMessage
    {
        int before = Length;
        var span = CollectionsMarshal.AsSpan(values);
        for (int i = span.Length - 1; i >= 0; i--)
        {
            if (span[i] is { } value) Write(field, value);
            else _start = _block.Length - before; // a missing element ends the list: drop what follows it
        }
    }

    void WriteKeyed(int field, ulong value)
    {
        Reserve(MaxKeyed);
        PutVarint(value);
        PutKey(field, Varint);
    }

    void WriteText(int field, string value)
    {
        int length = Encoding.UTF8.GetByteCount(value);
        Reserve(length + MaxKeyed);
        _start -= length;
        Encoding.UTF8.GetBytes(value, _block.AsSpan(_start));
        PutLength(field, length);
    }

    void PutLength(int field, int length)
    {
        PutVarint((ulong)length);
        PutKey(field, Delimited);
    }

    void PutKey(int field, int wire) => PutVarint((ulong)(uint)(field << 3 | wire));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void PutVarint(ulong value)
    {
        if (value < 0x80) _block[--_start] = (byte)value;
        else PutLongVarint(value);
    }

    void PutLongVarint(ulong value)
    {
        int at = _start -= BitOperations.Log2(value) / 7 + 1;
        for (; value > 0x7F; value >>= 7) _block[at++] = (byte)(value | 0x80);
        _block[at] = (byte)value;
    }

    void Reserve(int count)
    {
        if (_start < count) Grow(count);
    }

    void Grow(int count)
    {
        int length = Length;
        var block = new byte[Math.Max(_block.Length * 2, length + count)];
        Written.CopyTo(block.AsSpan(block.Length - length));
        _block = block;
        _start = block.Length - length;
    }
}
