namespace Lanternway.Packer;

/// <summary>How one file of the download tree is made. <paramref name="Path"/> begins with "/" and lies below the
/// resource root, as the client asks for it: "/roles/u1.web".</summary>
public sealed record Recipe(string Path, Func<byte[]> Make);

/// <summary>A subject's recipes. Every class that implements this is found by the packer and needs no list.</summary>
public interface IRecipeBook
{
    IEnumerable<Recipe> Recipes();
}
