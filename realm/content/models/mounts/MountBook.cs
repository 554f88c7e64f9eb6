/*
 * Lists the bundles for mounts, wings, footprints and companions, pairing each path with the
 * function that builds its bytes.
 */
using Lanternway.Packer;

namespace Lanternway.Content.Models;

/// <summary>What players ride, wear and take along. The names are those that "entry_style" gives as "figure_id".</summary>
sealed class MountBook : IRecipeBook
{
    /// <summary>
    /// Each Puppet recipe creates a new model when it runs, because ToModel adds bones and skin to
    /// the instance. Sizes below 1 also drop the model's Extra.
    /// </summary>
    public IEnumerable<Recipe> Recipes() =>
    [
        new("/mounts/ox.web", static () => new Ox().ToBundle("ox")),
        new("/mounts/12199.web", static () => new PaperCrane().ToBundle("12199")),
        new("/mounts/mothwing.web", static () => new Mothwing().ToBundle("mothwing")),
        new("/mounts/lotusstep.web", LotusStep.ToBundle),
        new("/mounts/firefly.web", static () => new Firefly().ToBundle("firefly")),
        new("/mounts/teapot.web", static () => new Teapot().ToBundle("teapot")),
        new("/mounts/mistfox.web", static () => new Mistfox().ToBundle("mistfox", 0.45f)),
        new("/mounts/mudcrab.web", static () => new Mudcrab().ToBundle("mudcrab", 0.4f)),
    ];
}
