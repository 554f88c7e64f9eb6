using System.Buffers.Binary;

namespace Lanternway.Client.Network;

/// <summary>Cuts the stream of received bytes into packets. A frame is a little-endian length, then that many bytes: the
/// message's id and its body.</summary>
public sealed class ByteArrayBuffer
{
    const int LengthSize = 4, IdSize = 4;

    /// <summary>A longer packet is no packet: the stream is lost.</summary>
    public const int MostLength = 16 << 20;

    byte[] _bytes = new byte[8 << 10];
    int _begin, _end;

    /// <summary>Room for at least so many bytes behind what is there; tell <see cref="Received"/> how many came.</summary>
    public Span<byte> Room(int size)
    {
        if (_begin == _end) _begin = _end = 0;
        if (_bytes.Length - _end < size)
        {
            var held = _end - _begin;
            var target = held + size <= _bytes.Length ? _bytes : new byte[Math.Max(_bytes.Length * 2, held + size)];
            _bytes.AsSpan(_begin, held).CopyTo(target);
            (_bytes, _begin, _end) = (target, 0, held);
        }
        return _bytes.AsSpan(_end, size);
    }

    public void Received(int count) => _end += count;

    /// <summary>Takes the next whole packet; null when it hasn't all arrived.</summary>
    /// <exception cref="InvalidDataException">The length makes no sense, so nothing after it does.</exception>
    public ByteCode? Next()
    {
        while (_end - _begin >= LengthSize)
        {
            var length = BinaryPrimitives.ReadInt32LittleEndian(_bytes.AsSpan(_begin));
            if (length is < 0 or > MostLength) throw new InvalidDataException($"a packet can't be {length} bytes long");
            if (_end - _begin - LengthSize < length) return null;
            var packet = _bytes.AsSpan(_begin + LengthSize, length);
            _begin += LengthSize + length;
            if (length >= IdSize) return new(BinaryPrimitives.ReadInt32LittleEndian(packet), packet.Length == IdSize ? [] : packet[IdSize..].ToArray());
            if (length > 0) DebugManager.LogWarning($"a packet of {length} bytes has no room for its id");
        }
        return null;
    }

    public void clear() => _begin = _end = 0;
}
