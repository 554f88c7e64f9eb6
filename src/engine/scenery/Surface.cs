/*
 * Holds a fixed table of ways to draw, each joining shader traits and blending with a queue and
 * whether both sides show. The constructor is private and the table is filled once, so a name
 * always leads to the same object and comparing references is enough. Find wants the exact name,
 * while ForMaterial goes by how a name begins and falls back to lit.
 */
namespace Lanternway.Engine;

/// <summary>A way to draw, found by the name that the game and its files know. Surfaces can be compared and kept.</summary>
public sealed class Surface
{
    /// <summary>
    /// WorldPass takes queues from 2501 on as clear: in the world 2000 comes before the sky and
    /// 3000 after it. Water's 2600 also follows the sky, but precedes 3000 within one sorting
    /// order.
    /// </summary>
    const int Solid = 2000, Clear = 3000;

    /// <summary>
    /// Names are keys and case counts; a name entered twice would throw while the type is set up.
    /// Lit and ForMaterial index this table directly, so the names they use must stay in it.
    /// </summary>
    static readonly Dictionary<string, Surface> Known = new Surface[]
    {
        new("lit", Traits.Lit, Blending.None, Solid),
        new("skin", Traits.Lit | Traits.Rim, Blending.None, Solid),
        new("leaf", Traits.Lit | Traits.Wind, Blending.None, Solid) { IsTwoSided = true },
        new("water", Traits.Lit | Traits.Water, Blending.Over, 2600),
        new("glow", Traits.None, Blending.None, Solid),
        new("add", Traits.None, Blending.Add, Clear) { IsTwoSided = true },
        new("halo", Traits.Halo, Blending.Add, Clear) { IsTwoSided = true },
        new("Custom/RimLight", Traits.Lit | Traits.Rim, Blending.None, Solid),
        new("Custom/mesh/Custom_canYing_mesh", Traits.Ghost, Blending.Over, Clear),
        new("burn", Traits.Burn, Blending.Over, Clear) { IsTwoSided = true },
        new("Particles/Additive", Traits.None, Blending.Add, Clear) { IsTwoSided = true },
        new("Particles/Additive ui_clip", Traits.Clipped, Blending.Add, Clear) { IsTwoSided = true },
        new("Mobile/Particles/Additive", Traits.None, Blending.Add, Clear) { IsTwoSided = true },
        new("Mobile/Particles/Additive ui_clip", Traits.Clipped, Blending.Add, Clear) { IsTwoSided = true },
        new("Mobile/Particles/Alpha Blended", Traits.None, Blending.Over, Clear) { IsTwoSided = true },
        new("Mobile/Particles/Alpha Blended ui_clip", Traits.Clipped, Blending.Over, Clear) { IsTwoSided = true },
        new("Unlit/Premultiplied Colored", Traits.None, Blending.Over, Clear) { IsTwoSided = true },
        new("zk/Transparent Gray", Traits.Gray, Blending.Over, Clear) { IsTwoSided = true },
        new("zk/NewBieMask", Traits.None, Blending.Hole, Clear) { IsTwoSided = true },
    }.ToDictionary(static surface => surface.Name);

    Surface(string name, Traits traits, Blending blending, int queue)
    {
        Name = name;
        Traits = traits;
        Blending = blending;
        Queue = queue;
    }

    public string Name { get; }
    internal Traits Traits { get; }
    internal Blending Blending { get; }
    internal int Queue { get; }
    internal bool IsTwoSided { get; private init; }

    public static Surface Lit => Known["lit"];

    /// <summary>Null for a name that nobody knows.</summary>
    public static Surface? Find(string name) => Known.GetValueOrDefault(name);

    /// <summary>The surface that a model's material asks for with the beginning of its name.</summary>
    public static Surface ForMaterial(string material)
    {
        // Case is ignored here: "Skin_Face" gives skin, but "Leaves_02" gives lit, because "leav"
        // is not "leaf". No beginning starts another, so their order decides nothing.
        foreach (var beginning in (ReadOnlySpan<string>)["skin", "leaf", "water", "glow", "halo", "add"])
            if (material.StartsWith(beginning, StringComparison.OrdinalIgnoreCase)) return Known[beginning];
        return Lit;
    }

    public override string ToString() => Name;
}
