using System.Security.Cryptography;

namespace Lanternway.Packer;

/// <summary>A finished file: where it lies until it is published, and what the lists say about it.</summary>
public sealed record Dish(Recipe Recipe, string File, string Md5, int Size)
{
    public string Path => Recipe.Path;

    /// <summary>Whether a file is there and undamaged: what isn't as the lists say, no player can use.</summary>
    public static bool IsWhole(string file, string md5)
    {
        if (!System.IO.File.Exists(file)) return false;
        using var bytes = System.IO.File.OpenRead(file);
        return Convert.ToHexStringLower(MD5.HashData(bytes)) == md5;
    }
}
