using System.Numerics;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The bodies of players.</summary>
sealed class RoleBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() =>
    [
        new("/roles/u1.web", static () => Roles(Swordsman.Make(), ("99101", SwordMoves.All), ("99005", SwordMoves.Swimming))),
        new("/roles/u2.web", static () => Roles(Dancer.Make(), ("98101", FanMoves.All), ("98005", FanMoves.Swimming))),
    ];

    static byte[] Roles(Figure figure, params ReadOnlySpan<(string Name, IReadOnlyList<Clip> Clips)> models)
    {
        var bundle = new BundleWriter { Main = models[0].Name };
        foreach (var (name, clips) in models) new CreatureModel(name, figure.Rig, figure.Mesh.ToMesh(name), clips).AddTo(bundle);
        return bundle.ToBytes();
    }
}
