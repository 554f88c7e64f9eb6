namespace Lanternway.Packer;

/// <summary>A finished file: where it lies until it is published, and what the lists say about it.</summary>
public sealed record Dish(Recipe Recipe, string File, string Md5, int Size)
{
    public string Path => Recipe.Path;
}
