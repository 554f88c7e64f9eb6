using Lanternway.Packer;

namespace Lanternway.Content.Effects;

/// <summary>All effects, by the names of the tables "t_template_effect" and "playerHanger", and the portal of the exits.</summary>
sealed class EffectBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() =>
    [
        .. Blades.All.Concat(Fans.All).Concat(Strikes.All).Concat(Beasts.All).Concat(Passages.All).Concat(Marks.All).Concat(Lanterns.All)
            .Select(static effect => new Recipe($"/effects/fight/{effect.Name}.web", () => effect.Make().ToBundle(effect.Name))),
        new("/sceneEffect/chuansong.web", static () => Passages.Portal().ToBundle("chuansong")),
    ];
}
