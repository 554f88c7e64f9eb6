using Lanternway.Packer;

namespace Lanternway.Content.Ui;

/// <summary>All atlases of the interface.</summary>
sealed class UiBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes()
    {
        yield return new Recipe("/uiatlas/autoUpdate.web", () => AtlasWriter.Write("autoUpdate", UpdateAtlas.Sprites())) { Packaged = true };
    }
}
