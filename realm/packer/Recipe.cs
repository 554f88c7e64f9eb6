namespace Lanternway.Packer;

/// <summary>How one file of the download tree is made. <paramref name="Path"/> begins with "/" and lies below the
/// resource root, as the client asks for it: "/roles/u1.web".</summary>
public sealed record Recipe(string Path, Func<byte[]> Make)
{
    /// <summary>Files that <see cref="Make"/> reads: the result is made again when one of them changes. The recipe's
    /// own code counts by itself.</summary>
    public IReadOnlyList<string> Sources { get; init; } = [];

    /// <summary>What else <see cref="Make"/> depends on, as text: values that neither its code nor its sources show.</summary>
    public string Given { get; init; } = "";

    /// <summary>True for what comes with the program, so that it is there before the first download.</summary>
    public bool Packaged { get; init; }

    /// <summary>True for a small file that the program asks for by name before any download, such as "/loading/sdk_logo.png":
    /// it comes with the program only.</summary>
    public bool Named { get; init; }

    /// <summary>The pack that brings this file during play; null for a file that is fetched before.</summary>
    public string? Pack { get; init; }

    /// <summary>The class that holds this recipe: <see cref="Make"/> may come from a helper that knows little of it.</summary>
    internal Type? Book { get; init; }
}

/// <summary>A subject's recipes. Every class that implements this is found by the packer and needs no list.</summary>
public interface IRecipeBook
{
    IEnumerable<Recipe> Recipes();
}
