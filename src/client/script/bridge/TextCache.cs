using System.Runtime.InteropServices;
using System.Text;

namespace Lanternway.Client.Script;

/// <summary>Spares the making of short texts that scripts pass again and again: names of events, fields and modules.</summary>
sealed class TextCache
{
    const int Longest = 64, Size = 1024;

    readonly string?[] _texts = new string?[Size];

    public string Get(ReadOnlySpan<byte> utf8)
    {
        if (utf8.Length > Longest) return Encoding.UTF8.GetString(utf8);
        ref var place = ref _texts[Hash(utf8)];
        if (place != null && Ascii.Equals(utf8, place)) return place;
        return place = Encoding.UTF8.GetString(utf8);
    }

    static int Hash(ReadOnlySpan<byte> utf8)
    {
        var hash = (uint)utf8.Length;
        foreach (var word in MemoryMarshal.Cast<byte, uint>(utf8)) hash = (hash ^ word) * 0x9E3779B1;
        foreach (var end in utf8[(utf8.Length & ~3)..]) hash = (hash ^ end) * 0x9E3779B1;
        return (int)(hash >> 22);
    }
}
