/*
 * Builds the swordsman's figure in code: Make opens a Figure, passes it to the helpers for head,
 * coat, arms and neck, adds the loose scarf ends, and closes it with Finish. The helpers share
 * that figure, the Dyes picked from the worn flags, and the static Torso shell on which coat, trim
 * and belt are laid. The figure carries state from call to call: On or OnSoft chooses the bones
 * and the mesh's Color the paint for what is built next, so moving a call can change the parts
 * after it.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The men's body: a blue travelling coat, a red scarf, boots for the marsh. Over it come a jacket dyed with indigo, and a helmet.</summary>
static class Swordsman
{
    const uint Night = 0x5C5C74, Cream = 0xEBDFC6, Brass = 0xE0AE52, Red = 0xE0492F, Leather = 0x6B4630, Hair = 0x453C52;

    /// <param name="Panel">Of the long strips before and behind.</param>
    sealed record Dyes(uint Cloth, uint Deep, uint Panel, uint Scarf);

    /// <summary>
    /// Blue gives Deep and Panel the same value, so its long strips match the dark trim; Indigo has
    /// cream strips, which is why Panel is a field of its own.
    /// </summary>
    static readonly Dyes Blue = new(0x4F7FB8, 0x38598A, 0x38598A, Red), Indigo = new(0x5A62B8, 0x3C3F86, Cream, 0xF2B23E);

    /// <summary>
    /// Rings run from the hips at 0.9 up to the neck at 1.42, each with a centre and two radii; the
    /// waist is narrowest at 1.05 (0.114) and the chest widest (0.18). Coat also lays the trim and
    /// the belt on this shell, so a changed ring moves them too.
    /// </summary>
    static readonly Shell Torso = new(new(0, 0.9f, 0, 0.142f, 0.108f), new(0, 0.98f, 0, 0.134f, 0.102f), new(0, 1.05f, 0, 0.114f, 0.087f),
        new(0, 1.16f, 0.004f, 0.138f, 0.1f),
        new(0, 1.27f, 0.006f, 0.18f, 0.116f), new(0, 1.34f, 0, 0.18f, 0.106f), new(0, 1.385f, -0.006f, 0.134f, 0.084f), new(0, 1.42f, -0.01f, 0.062f, 0.06f));

    /// <param name="armed">With the weapon as a part of the body; in the game it hangs on a bone instead.</param>
    public static Figure Make(bool armed = false, Worn worn = Worn.Own)
    {
        var f = new Figure(new(0.203f, 0.088f), isFine: armed);
        // The robe flag swaps the whole set of dyes, scarf included, while the helmet flag changes
        // only the head; the two combine freely.
        var (hasHelmet, dyes) = (worn.HasFlag(Worn.Helmet), worn.HasFlag(Worn.Robe) ? Indigo : Blue);
        f.Head(new(0xF0C29C, Hair, 0x3A5878, 0.68f, IsMan: true));
        Crown(f, hasHelmet);
        f.Hands(0xF0C29C, 0.75f);
        f.Trousers(Night, 1.05f);
        f.Boots(Leather, 0x8F6544, 0.62f);
        Coat(f, dyes);
        Arms(f, dyes);
        Scarf(f, dyes.Scarf);
        // Comes after the body, coat, arms and neck rolls, and before the scarf ends and the
        // sabre, which are added to the figure later.
        f.Shade();
        // Two ends of unequal length hang behind the back, this one down to 0.88 and the other to
        // 1.06. The second is also narrower and darker, so that they can be told apart where they
        // overlap.
        f.Ribbon("Scarf A", "Bip001 Spine1", new(0.012f, 0.07f, 0.75f), 0.115f, Vector3.UnitX, dyes.Scarf, new(-0.045f, 1.43f, -0.09f), new(-0.06f, 1.34f, -0.2f),
            new(-0.07f, 1.2f, -0.26f), new(-0.075f, 1.04f, -0.29f), new(-0.08f, 0.88f, -0.31f));
        f.Ribbon("Scarf B", "Bip001 Spine1", new(0.014f, 0.08f, 0.85f), 0.09f, Vector3.UnitX, Tint.Darker(dyes.Scarf, 0.1f), new(0.04f, 1.42f, -0.09f),
            new(0.06f, 1.32f, -0.19f), new(0.07f, 1.19f, -0.23f), new(0.085f, 1.06f, -0.25f));
        if (armed) f.Held(WeaponBook.Sabre);
        f.Finish();
        return f;
    }

    /// <summary>
    /// Hair under a helmet has to come out lower, so the two cases share the cap, bangs and side
    /// locks and differ in where the tail begins.
    /// </summary>
    static void Crown(Figure f, bool hasHelmet)
    {
        // The hairline by angle from the face: it falls from 0.72 at 0 to about 0.59 just before
        // 60, steps to 0.5 up to 100, then sinks to 0.1 at 180, the nape.
        f.Cap(Hair, 0.018f, static angle => angle < 60 ? 0.72f - 0.0022f * angle : angle < 100 ? 0.5f : 0.5f - 0.005f * (angle - 100));
        var b = f.On("Bip001 Head");
        // Bangs part above the left eye; the rest is tied up high.
        foreach (var (x, tip, low, side) in (ReadOnlySpan<(float, float, float, float)>)[(-0.02f, -0.088f, 1.62f, 0.1f), (-0.03f, -0.05f, 1.645f, 0.127f),
            (0, 0.018f, 1.642f, 0.134f), (0.02f, 0.062f, 1.628f, 0.122f), (0.035f, 0.1f, 1.6f, 0.09f)])
            f.Lock(Hair, 0.026f, 0.013f, new(x, 1.79f, 0.075f), new((x + tip) / 2 + 0.01f, 1.745f, side), new(tip, low, side - 0.004f));
        f.BothSides(() => f.Lock(Hair, 0.016f, 0.024f, new(0.1f, 1.72f, 0.05f), new(0.134f, 1.63f, 0.062f), new(0.122f, 1.53f, 0.058f)));
        f.BothSides(() => f.Lock(Hair, 0.026f, 0.016f, new(0.055f, 1.62f, -0.1f), new(0.06f, 1.55f, -0.085f), new(0.05f, 1.475f, -0.075f)));
        f.Lock(Hair, 0.034f, 0.016f, new(0, 1.62f, -0.118f), new(0, 1.55f, -0.094f), new(0, 1.465f, -0.085f));
        if (hasHelmet)
        {
            f.Helmet();
            // The tail leaves at 1.64, below the helmet, instead of 1.8. The early return skips
            // the red tie and its ribbon, which belong to the high knot.
            Tail(f, new(0, 1.64f, -0.13f), new(0, 1.53f, -0.17f), new(0, 1.4f, -0.2f), new(0, 1.26f, -0.21f), new(0, 1.14f, -0.2f));
            return;
        }
        b.Color = Red;
        // The tie is built before Tail, because Tail moves the binding from the head to the soft
        // hair bones.
        b.Loft(f.Of(8), [new(0, 1.775f, -0.075f, 0.04f, 0.04f), new(0, 1.8f, -0.092f, 0.042f, 0.042f), new(0, 1.815f, -0.1f, 0.036f, 0.036f)]);
        Tail(f, new(0, 1.8f, -0.09f), new(0, 1.84f, -0.17f), new(0, 1.7f, -0.25f), new(0, 1.52f, -0.25f), new(0, 1.34f, -0.22f));
        f.Ribbon("Band", "Bip001 Head", new(0.05f, 0.08f, 0.8f), 0.03f, Vector3.UnitX, Red, new(0.02f, 1.8f, -0.12f), new(0.06f, 1.72f, -0.2f),
            new(0.08f, 1.6f, -0.22f), new(0.09f, 1.5f, -0.22f));
    }

    /// <summary>
    /// Takes the path of the tail from the root down, and uses it both for the chain of bones and
    /// for the hair over them, so the two stay aligned.
    /// </summary>
    static void Tail(Figure f, params Vector3[] way)
    {
        f.OnSoft(f.Rig.Chain("Hair", "Bip001 Head", new(0.14f, 0.1f), way));
        // Three locks start at one root and spread on the way down. For an aside of 0.022 the
        // shift is 0, 0.015, 0.031, 0.035, 0.035: the cap of 1.6 stops it from growing. The outer
        // two also end 0.05 higher than the middle one. The division by 4 fits a path of five
        // points, which both callers give.
        foreach (var (aside, back) in (ReadOnlySpan<(float, float)>)[(0, 0.006f), (0.022f, -0.008f), (-0.022f, -0.006f)])
            f.Lock(Hair, 0.034f, 0.03f, [.. way.Select((p, i) => p + new Vector3(aside * MathF.Min(1.6f, i * 0.7f), aside == 0
                ? 0 : 0.05f * i / 4, back * i))]);
    }

    static void Coat(Figure f, Dyes dyes)
    {
        var b = f.On("Bip001 Pelvis", "Bip001 Spine", "Bip001 Spine1");
        b.Color = dyes.Cloth;
        Torso.Build(b, f.Of(18), open: true);
        b.Color = Cream;
        // Points are an angle round the torso and a height. This strip stops at 2 degrees, where
        // the next one, coming from 62 and going on to -52, crosses it; so the collar closes with
        // one side over the other.
        Torso.Band(b, 0.036f, 0.013f, f.Of(7), new(-62, 1.405f), new(-36, 1.36f), new(-12, 1.28f), new(2, 1.235f));
        Torso.Band(b, 0.036f, 0.017f, f.Of(8), new(62, 1.405f), new(36, 1.36f), new(6, 1.26f), new(-34, 1.1f), new(-52, 1.05f));
        b.Color = dyes.Deep;
        // The dark edging follows the cream strips a little further out and lower, and has its own
        // larger offsets, 0.015 and 0.019 against 0.013 and 0.017.
        Torso.Band(b, 0.03f, 0.015f, f.Of(7), new(-84, 1.39f), new(-54, 1.34f), new(-28, 1.26f), new(-14, 1.215f));
        Torso.Band(b, 0.03f, 0.019f, f.Of(8), new(84, 1.39f), new(54, 1.335f), new(24, 1.235f), new(-18, 1.075f), new(-38, 1.03f));
        // Short over the hips, with a long panel before and behind, so that the legs show.
        f.Skirt("Coat", 1.05f, 0.83f, new(0.122f, 0.094f), new(0.188f, 0.15f), dyes.Deep, 0.012f, 24, dyes.Cloth, dyes.Cloth, Brass);
        // They lie on the coat, which itself lies on the legs.
        SoftBone heavy = new(0.16f, 0.2f, 1.4f, 0.05f);
        // The strips reach down to 0.6 and 0.55, well past the coat's hem at 0.83. Their width
        // axes are opposite, since one faces forward and the other back.
        f.Ribbon("Front", "Bip001 Pelvis", heavy, 0.17f, -Vector3.UnitX, dyes.Panel, new(0, 1.02f, 0.118f), new(0, 0.8f, 0.185f), new(0, 0.6f, 0.2f));
        f.Ribbon("Back", "Bip001 Pelvis", heavy, 0.22f, Vector3.UnitX, dyes.Panel, new(0, 1.02f, -0.112f), new(0, 0.78f, -0.185f), new(0, 0.55f, -0.2f));
        // At 1.035 the belt sits between the top of the skirt at 1.05 and the tops of the strips
        // at 1.02, and so covers both joins.
        f.Belt(Torso, 1.035f, 0.07f, Leather, Brass);
        // What a traveller carries: a gourd and a pouch, left and right.
        b = f.On("Bip001 Pelvis");
        b.Color = 0xC98A3C;
        // Pairs are a height above the base and a radius; the dip to 0.02 between 0.042 and 0.026
        // makes the gourd's neck.
        b.Lathe(new(-0.165f, 0.83f, 0.055f), f.Of(8), (0, 0.014f), (0.015f, 0.036f), (0.05f, 0.042f), (0.08f, 0.02f), (0.1f, 0.026f), (0.125f, 0.02f),
            (0.14f, 0.008f));
        b.Color = 0x8F6544;
        b.Box(new(0.152f, 0.955f, 0.045f), new(0.05f, 0.085f, 0.08f), 0.015f, 0.9f);
    }

    /// <summary>
    /// Written for the right arm alone; BothSides supplies the left. Rings give a place along the
    /// arm, two radii and a colour, where null keeps the mesh's current Color.
    /// </summary>
    static void Arms(Figure f, Dyes dyes) => f.BothSides(() =>
    {
        f.Mesh.Color = dyes.Cloth;
        f.Limb("Bip001 R UpperArm", "Bip001 R Forearm", 8, (-0.13f, 0.045f, 0.055f, null), (-0.03f, 0.072f, 0.076f, null), (0.1f, 0.074f, 0.076f, null),
            (0.3f, 0.062f, 0.064f, null),
            (0.5f, 0.056f, 0.06f, null), (0.6f, 0.064f, 0.066f, null), (0.64f, 0.052f, 0.054f, dyes.Deep));
        f.Mesh.Color = Leather;
        // The bracer begins at 0.61 with a radius of 0.046, inside the sleeve that ends at 0.64,
        // so no gap opens at the cuff.
        f.Limb("Bip001 R UpperArm", "Bip001 R Forearm", 7, (0.61f, 0.046f, 0.048f, null), (0.63f, 0.055f, 0.057f, Brass), (0.665f, 0.055f, 0.057f, Brass),
            (0.67f, 0.05f, 0.052f, null), (0.92f, 0.037f, 0.04f, null),
            (0.93f, 0.042f, 0.045f, Brass), (0.965f, 0.041f, 0.044f, Brass), (0.97f, 0.03f, 0.033f, null));
        // Shoulder caps widen the outline that is seen from above. They are wider than the arm below, whichever way it points.
        var b = f.On("Bip001 R UpperArm", "Bip001 R Clavicle");
        // The cap is modelled round its own origin, then moved to the shoulder and tilted; the
        // using ends the shift straight after this one loft.
        using (b.Push(f.Place("Bip001 R UpperArm") + new Vector3(0.006f, 0.002f, 0), new(0, 0, -34)))
            b.Loft(f.Of(10), [new(0, -0.012f, 0, 0.098f, 0.102f, Brass), new(0, 0, 0, 0.107f, 0.11f, Brass), new(0, 0.008f, 0, 0.103f, 0.106f, Leather),
                new(0, 0.05f, 0, 0.09f, 0.093f, Leather), new(0, 0.086f, 0, 0.058f, 0.06f, Leather), new(0, 0.1f, 0, 0.005f, 0.005f, Leather)], open: true);
    });

    static void Scarf(Figure f, uint cloth)
    {
        // The returned mesh isn't needed here; the call is made to bind both rolls to neck and
        // chest.
        f.On("Bip001 Neck", "Bip001 Spine1");
        f.Roll(1.425f, 0.088f, 0.08f, 0.034f, 0.018f, cloth);
        f.Roll(1.455f, 0.07f, 0.068f, 0.026f, 0.012f, Tint.Lighter(cloth, 0.12f));
    }
}
