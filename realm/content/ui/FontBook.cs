using System.Buffers.Binary;
using Lanternway.Packer;
using SkiaSharp;

namespace Lanternway.Content.Ui;

/// <summary>The two fonts that come with the program: this machine's Noto Sans, taken out of its collection, so that
/// the client shows the same letters wherever it runs.</summary>
sealed class FontBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() =>
    [
        Font("asset_font", SKFontStyle.Normal),
        Font("yuanti_font", SKFontStyle.Bold),
    ];

    static Recipe Font(string name, SKFontStyle style) => new($"/font/{name}.otf", () => Take("Noto Sans CJK TC", style)) { Named = true };

    static byte[] Take(string family, SKFontStyle style)
    {
        using var face = Lettering.Face(family, style);
        using var stream = face.OpenStream(out var index);
        var file = new byte[stream.Length];
        if (stream.Read(file, file.Length) != file.Length) throw new EndOfStreamException(family);
        return file.AsSpan().StartsWith("ttcf"u8) ? Single(file, index) : file;
    }

    /// <summary>One font of a collection as a file of its own: its table directory with the tables moved up.</summary>
    static byte[] Single(byte[] collection, int index)
    {
        int Number(int at) => BinaryPrimitives.ReadInt32BigEndian(collection.AsSpan(at));
        var start = Number(12 + 4 * index);
        var tables = BinaryPrimitives.ReadUInt16BigEndian(collection.AsSpan(start + 4));
        var head = 12 + 16 * tables;
        using var font = new MemoryStream();
        font.Write(collection, start, head);
        for (var i = 0; i < tables; i++)
        {
            var row = start + 12 + 16 * i;
            var place = (int)font.Position;
            font.Write(collection, Number(row + 8), Number(row + 12));
            while (font.Position % 4 != 0) font.WriteByte(0);
            BinaryPrimitives.WriteInt32BigEndian(font.GetBuffer().AsSpan(12 + 16 * i + 8), place);
        }
        return font.ToArray();
    }
}
