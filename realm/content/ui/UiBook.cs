/*
 * Lists one recipe per interface atlas; the sprites are drawn when a recipe's delegate runs, not
 * when the list is built.
 */
using Lanternway.Packer;

namespace Lanternway.Content.Ui;

/// <summary>All atlases of the interface.</summary>
sealed class UiBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() =>
    [
        Atlas("autoUpdate", UpdateAtlas.Sprites) with { Packaged = true },
        Atlas("iconantlas1", SkinAtlas.Sprites),
        Atlas("iconantlas2", IconAtlas2.Sprites),
        Atlas("iconantlas3", IconAtlas3.Sprites),
        Atlas("item1", ItemAtlas.Sprites),
        Atlas("number", NumberAtlas.Sprites),
        Atlas("loginAntlas", LoginAtlas.Sprites),
        Atlas("title", SmallAtlases.Titles),
        Atlas("newBieGuide", SmallAtlases.Guide),
    ];

    /// <summary>
    /// The sprite method is passed uncalled, and the name serves both the path and the writer.
    /// </summary>
    static Recipe Atlas(string name, Func<IEnumerable<Sprite>> sprites) => new($"/uiatlas/{name}.web", () => AtlasWriter.Write(name, sprites()));
}
