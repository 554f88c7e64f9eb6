using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Text;

namespace Lanternway.Proto;

/// <summary>
/// Reads a message body in place. Nothing in a body is an error: what is cut short is taken as far as it goes, and a
/// field is read as its declared type whatever its key says.
/// </summary>
public ref struct ProtoReaderStream(ReadOnlySpan<byte> body)
{
    // A byte field may declare more bytes than follow; the rest is zeros, up to this many.
    const int MaxMissing = 64 * 1024;

    // No honest body comes near these; a hostile one would fill the memory, or stop whoever shows it. What is beyond isn't read.
    const int MostElements = 20_000, MostText = 16 * 1024;

    const int Varint = 0, Fixed8 = 1, Delimited = 2, Fixed4 = 5;

    readonly ReadOnlySpan<byte> _body = body;
    int _position;
    int _end = body.Length; // of the record that is being read
    ulong _key;

    // Nested records at fields up to this number may already be in somebody's hands: a value for them needs a new one.
    int _taken;

    int _elements; // of all lists

    /// <summary>Something was beyond the limits, and left out.</summary>
    internal bool IsShortened { get; private set; }

    readonly int Left => _end - _position;

    /// <summary>Reads into a message that was in use before: whoever kept one of its nested records keeps it.</summary>
    internal static ProtoReaderStream Again(ReadOnlySpan<byte> body) => new(body) { _taken = int.MaxValue };

    /// <summary>Reads the next field's number (0 when no class can have it); false at the end of the record.</summary>
    public bool Next(out int field)
    {
        field = 0;
        if (_position >= _end) return false;
        _key = ReadVarint();
        ulong number = _key >> 3;
        if (number <= int.MaxValue) field = (int)number;
        return true;
    }

    /// <summary>Skips the value of a field that the class doesn't know.</summary>
    public void Skip()
    {
        switch (_key & 7)
        {
            case Varint: ReadVarint(); break;
            case Fixed8: Take(8); break;
            case Delimited: Take(ReadLength()); break;
            case Fixed4: Take(4); break;
        }
    }

    public void Read(ref int value) => value = (int)ReadVarint();

    public void Read(ref long value) => value = (long)ReadVarint();

    public void Read(ref uint value) => value = (uint)ReadVarint();

    public void Read(ref ulong value) => value = ReadVarint();

    public void Read(ref bool value) => value = (uint)ReadVarint() != 0;

    /// <summary>What is no number counts as 0: it would spread to whatever it is added to.</summary>
    public void Read(ref float value)
    {
        var bytes = Take(sizeof(float));
        value = bytes.Length == sizeof(float) ? BinaryPrimitives.ReadSingleLittleEndian(bytes) : ReadCut(bytes);
        if (!float.IsFinite(value)) value = 0;
    }

    static float ReadCut(ReadOnlySpan<byte> bytes)
    {
        Span<byte> whole = stackalloc byte[sizeof(float)];
        whole.Clear();
        bytes.CopyTo(whole);
        return BinaryPrimitives.ReadSingleLittleEndian(whole);
    }

    public void Read(ref string value) => value = ReadText();

    public void Read(ref byte[]? value)
    {
        int length = ReadLength();
        if (length > Left && length - Left > MaxMissing) length = Left;
        value = length > 0 ? new byte[length] : null;
        Take(length).CopyTo(value);
    }

    /// <summary>The last occurrence wins as a whole; an empty one leaves the record that is there.</summary>
    public void Read<T>(ref T value) where T : ProtoMessage, new()
    {
        int number = (int)(_key >> 3);
        int length = ReadLength();
        if (length <= 0) return;
        if (number <= _taken) value = new T();
        else _taken = number;
        ReadRecord(value, length);
    }

    public void Read(List<int> values)
    {
        if (IsFull()) return;
        MakeRoom(values);
        values.Add((int)ReadVarint());
    }

    public void Read(List<long> values)
    {
        if (IsFull()) return;
        MakeRoom(values);
        values.Add((long)ReadVarint());
    }

    public void Read(List<string> values)
    {
        if (IsFull()) return;
        MakeRoom(values);
        values.Add(ReadText());
    }

    /// <summary>Reads into <paramref name="value"/> and adds it; an empty element adds nothing to the list.</summary>
    public void Read<T>(List<T> values, T value) where T : ProtoMessage
    {
        if (IsFull()) return;
        MakeRoom(values);
        int length = ReadLength();
        if (length <= 0) return;
        values.Add(value);
        ReadRecord(value, length);
    }

    /// <summary>Counts one more element; one too many ends the record.</summary>
    bool IsFull()
    {
        if (++_elements <= MostElements) return false;
        IsShortened = true;
        _position = _end;
        return true;
    }

    void ReadRecord(ProtoMessage record, int length)
    {
        int outerEnd = _end, outerTaken = _taken;
        _end = _position + Math.Min(length, Left);
        _taken = 0;
        record.ReadFields(ref this);
        _end = outerEnd;
        _taken = outerTaken;
    }

    string ReadText()
    {
        int length = ReadLength();
        if (length <= 0) return "";
        var bytes = Take(length);
        if (bytes.Length <= MostText) return Encoding.UTF8.GetString(bytes);
        IsShortened = true;
        return Encoding.UTF8.GetString(bytes[..MostText]);
    }

    // Lists arrive as one run of elements, each with its own key. Counting the run first gives the list its final
    // size at once. It is done once a list, or a run of empty records would be counted again and again.
    void MakeRoom<T>(List<T> values)
    {
        if (values.Capacity > 0) return;
        int start = _position;
        ulong key = _key;
        int count = 0;
        do
        {
            count++;
            Skip();
        }
        while (Next(out _) && _key == key);
        _position = start;
        _key = key;
        values.Capacity = Math.Min(count, MostElements);
    }

    // Lengths keep the low 32 bits of their varint; below 1 means empty.
    int ReadLength() => (int)ReadVarint();

    ReadOnlySpan<byte> Take(int count)
    {
        var bytes = _body.Slice(_position, Math.Clamp(count, 0, Left));
        _position += bytes.Length;
        return bytes;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    ulong ReadVarint()
    {
        if (_position < _end && _body[_position] < 0x80) return _body[_position++];
        return ReadLongVarint();
    }

    ulong ReadLongVarint()
    {
        ulong value = 0;
        int shift = 0; // the shift wraps at 64, so an overlong varint stays harmless
        int length = 0;
        foreach (byte next in _body[_position.._end])
        {
            length++;
            value |= (ulong)(next & 0x7F) << shift;
            if (next < 0x80) break;
            shift += 7;
        }
        _position += length;
        return value;
    }
}
