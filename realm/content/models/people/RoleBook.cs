/*
 * Packs each player's body into one bundle: the main model, a swimmer, and a model for each entry
 * of Clothes. Recipes only pairs paths with functions, and the figures are made when such a
 * function runs Roles.
 */
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The bodies of players.</summary>
sealed class RoleBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() =>
    [
        new("/roles/u1.web", static () => Roles(static worn => Swordsman.Make(worn: worn), "99101", SwordMoves.All, "99005", SwordMoves.Swimming)),
        new("/roles/u2.web", static () => Roles(static worn => Dancer.Make(worn: worn), "98101", FanMoves.All, "98005", FanMoves.Swimming)),
    ];

    /// <summary>By the names that the table of things gives in its column "figure_id".</summary>
    static readonly (string Name, Worn Worn)[] Clothes = [("robe", Worn.Robe), ("helmet", Worn.Helmet), ("robe_helmet", Worn.Robe | Worn.Helmet)];

    static byte[] Roles(Func<Worn, Figure> make, string main, IReadOnlyList<Clip> moves, string swimmer, IReadOnlyList<Clip> swimming)
    {
        var bundle = new BundleWriter { Main = main };
        void Add(string name, Figure figure, IReadOnlyList<Clip> clips) =>
            new CreatureModel(name, figure.Rig, figure.Mesh.ToMesh(name), clips).AddTo(bundle);
        // One figure serves both the main model and the swimmer, which differ in name and clips.
        // The clothed figures below get the main moves only.
        var own = make(Worn.Own);
        Add(main, own, moves);
        Add(swimmer, own, swimming);
        foreach (var (name, worn) in Clothes) Add(name, make(worn), moves);
        return bundle.ToBytes();
    }
}
