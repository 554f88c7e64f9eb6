using Lanternway.Packer;

namespace Lanternway.Content.Ui;

/// <summary>All atlases of the interface.</summary>
sealed class UiBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes()
    {
        yield return Atlas("autoUpdate", UpdateAtlas.Sprites) with { Packaged = true };
        yield return Atlas("iconantlas1", SkinAtlas.Sprites);
    }

    static Recipe Atlas(string name, Func<IEnumerable<Sprite>> sprites) => new($"/uiatlas/{name}.web", () => AtlasWriter.Write(name, sprites()));
}
