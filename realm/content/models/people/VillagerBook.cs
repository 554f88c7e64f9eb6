/*
 * Turns the villagers' builder methods into recipes, one per name, each of which packs a figure
 * with its clips into a bundle.
 */
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>People to talk to. The names are those that the table of NPCs gives as "pic_path".</summary>
sealed class VillagerBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() =>
    [
        Person("ferryman", Villagers.Ferryman), Person("smith", Villagers.Smith), Person("innkeeper", Villagers.Innkeeper),
        Person("herbalist", Villagers.Herbalist),
        Person("envoy", Villagers.Envoy), Person("guard", Villagers.Guard), Person("child", Villagers.Child, 0.64f),
    ];

    /// <summary>
    /// The figure is made inside the lambda, so listing the recipes builds no model. The name
    /// serves as path, bundle entry and mesh name alike, and must match the NPC table. Scale
    /// shrinks the finished creature, as with the child's 0.64.
    /// </summary>
    static Recipe Person(string name, Func<(Figure, Clip[])> make, float scale = 1) => new($"/monster/{name}.web", () =>
    {
        var (figure, clips) = make();
        var bundle = new BundleWriter { Main = name };
        new CreatureModel(name, figure.Rig, figure.Mesh.ToMesh(name), clips) { Scale = scale }.AddTo(bundle);
        return bundle.ToBytes();
    });
}
