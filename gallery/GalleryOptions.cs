/*
 * Adds the gallery's options to the game's. Take keeps the words it knows and leaves the others to
 * the base class, whose help text Help extends.
 */
namespace Lanternway.Client.Gallery;

/// <summary>The game's options, and those for looking at its parts.</summary>
public sealed class GalleryOptions : Options
{
    protected override string Help =>
        $"""
        {base.Help}
          --gallery [PAGE]   open the gallery, at a page; --shot takes its picture
          --check [DIR]      try every page of the gallery (or the one given), with pictures into DIR
          --tour DIR         play the first hour by itself, with numbered pictures into DIR
        """;

    public bool Gallery { get; private set; }
    public string? Page { get; private set; }
    public bool Check { get; private set; }
    public string? Pictures { get; private set; }
    public string? Tour { get; private set; }

    protected override bool Take(string word, string? value, out bool hasValue)
    {
        hasValue = value != null;
        switch (word)
        {
            case "--gallery": Gallery = true; Page = value; return true;
            // Implies the gallery but leaves Page alone: "--gallery Company --check out" tries
            // that page only, with pictures into out.
            case "--check": Gallery = Check = true; Pictures = value; return true;
            // Without a folder the word falls through to the base class.
            case "--tour" when hasValue: Tour = value; return true;
            default: return base.Take(word, value, out hasValue);
        }
    }
}
