using Lanternway.Packer;

namespace Lanternway.Content.Ui.Paintings;

/// <summary>The large pictures: behind the login and a new role, and while a map loads.</summary>
sealed class PictureBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() =>
    [
        Picture("login_bg", Scenes.RiverOfLanterns),
        Picture("create_role", Scenes.Landing),
        Picture("loading1", Scenes.UnderTheBridge),
        Picture("loading2", Scenes.MarshGate),
        Picture("loading3", Scenes.TowerAndMoon),
        Picture("loading4", Scenes.FirstFerry),
        Picture("loading5", Scenes.MarketNight),
        Picture("loading6", Scenes.OnTheRoofs),
    ];

    static Recipe Picture(string name, Func<byte[]> paint) => new($"/images/loading/{name}.jpg", paint) { Packaged = true };
}
