using Lanternway.Packer;

namespace Lanternway.Content.Models;

/// <summary>What lives in the marsh. The names are those that the tables of monsters give as "pic_path".</summary>
sealed class CreatureBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() =>
    [
        new("/monster/reedling.web", static () => new Reedling().ToBundle("reedling")),
        new("/monster/mudcrab.web", static () => new Mudcrab().ToBundle("mudcrab")),
        new("/monster/mistfox.web", static () => new Mistfox().ToBundle("mistfox")),
        new("/monster/lampguard.web", static () => new Lampguard().ToBundle("lampguard")),
    ];
}
