/*
 * Builds a bare-chested smith with apron and hammer, the anvil he works at, and his two clips. The
 * trunk is drawn as skin, and the hide bands and the belt are then laid on that same shape. Anvil
 * adds its block, iron and glowing bar to the root, and Finish follows when all parts are on. The
 * strike's keys are fitted to the anvil's place, so the two have to be changed together.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

static partial class Villagers
{
    /// <summary>Strikes the anvil that stands before him.</summary>
    public static (Figure, Clip[]) Smith()
    {
        const uint Skin = 0xC98A5E, Hair = 0x3A2A26, Hide = 0x8C5636;
        var f = new Figure(new(0.218f, 0.095f));
        var trunk = Figure.Trunk(1.24f, 1.12f, 0.02f);
        f.Head(new(Skin, Hair, 0x4A3424, 0.62f, -0.003f, true));
        // Past 70 the value falls steadily instead of staying level: 0.45 at 70, 0.36 at 100, 0.3
        // at 120.
        f.Cap(Hair, 0.014f, static angle => angle < 70 ? 0.76f : 0.45f - 0.003f * (angle - 70));
        f.Bun(Hair, Red);
        f.Beard(Hair, 0.09f, 1.35f);
        f.Hands(Skin, 1, 1.28f);
        f.Trousers(0x4A4550, 1.2f);
        f.Boots(0x4A3026, 0x6B4630, 0.6f);
        var b = f.On("Bip001 Pelvis", "Bip001 Spine", "Bip001 Spine1");
        b.Color = Skin;
        trunk.Build(b, 16, open: true);
        b.Color = Hide;
        trunk.Band(b, 0.24f, 0.012f, 7, new(0, 0.93f), new(0, 1.1f), new(0, 1.3f));
        // Band points are an angle around the trunk, 0 being the front, and a height. The strap
        // climbs from 34 to its top near 88 and goes down behind to 130.
        f.BothSides(() => trunk.Band(b, 0.035f, 0.014f, 6, new(34, 1.28f), new(60, 1.36f), new(88, 1.385f), new(130, 1.36f)));
        f.Arms(Hide, Brass, Skin, 0.16f, 1.32f);
        f.BothSides(() =>
        {
            b.Color = Hide;
            // Names the right arm's bones alone; BothSides takes care of the left.
            f.Limb("Bip001 R UpperArm", "Bip001 R Forearm", 8, (0.7f, 0.05f, 0.052f, null), (0.71f, 0.062f, 0.064f, null), (0.94f, 0.048f, 0.052f, null),
                (0.95f, 0.036f, 0.04f, null));
        });
        f.Belt(trunk, 1.02f, 0.075f, 0x4A3026, Brass);
        f.Ribbon("Apron", "Bip001 Pelvis", new(0.06f, 0.15f, 1, 0.05f), 0.34f, -Vector3.UnitX, Hide, new(0, 1, 0.135f), new(0, 0.78f, 0.175f),
            new(0, 0.52f, 0.19f));
        f.Held(static b =>
        {
            b.Color = Wood;
            b.Loft(6, [new(0, 0, -0.1f, 0.018f, 0.018f), new(0, 0, 0.36f, 0.016f, 0.016f)]);
            b.Color = Iron;
            b.Smooth = 25;
            b.Box(new(0, 0, 0.38f), new(0.1f, 0.2f, 0.1f), 0.015f);
            // Smooth stays set on the builder, so it goes back to 70 after the hard-edged hammer
            // head.
            b.Smooth = 70;
        });
        // On the root, the anvil stays put while hips, chest and hands move.
        Anvil(f.On("root"));
        f.Finish();
        var work = new Posture().With((Hips, 0, -0.07f, -0.03f), (HipsTurn, 8, 10, 0), (Spine, 8, 0, 0), (Chest, 10, 0, 0), (Look, 22, 0, 0),
            (FootR, 0.05f, 0, -0.1f), (StepR, 0, 30, 0), (FootL, -0.05f, 0, 0.08f), (StepL, 0, -14, 0),
            (HandR, 0.1f, -0.14f, 0.34f), (BladeR, -0.1f, 0.9f, 0.9f), (HandL, -0.02f, -0.36f, 0.34f), (BladeL, 0.2f, 0, 1), (ElbowR, 0.9f, -0.6f, -0.3f));
        // Of 1.5 seconds, the lift takes until 0.42. The blow falls from 0.42 to 0.52, which is
        // 0.15 seconds for a drop of 0.53, and the key at 0.6 lets the hammer bounce by 0.06.
        var strike = new Moves(work)
            .At(0.34f, (HandR, 0.2f, 0.24f, -0.02f), (BladeR, 0.1f, 1, -0.7f), (Chest, -4, 14, 0), (Hips, 0, -0.04f, -0.05f), (Look, 14, 0, 0))
            .At(0.42f, (HandR, 0.2f, 0.26f, 0), (Chest, -5, 14, 0)).At(0.52f, (HandR, -0.02f, -0.27f, 0.42f), (BladeR, 0, -0.12f, 1), (Chest, 20, -8, 0),
                (Hips, 0, -0.1f, 0)).At(0.6f, (HandR, 0, -0.21f, 0.42f), (BladeR, 0, 0.12f, 1), (Chest, 18, -6, 0));
        return (f, [new("stand", 1.5f, strike.Apply, 0) { IsLooped = true }, Stroll]);
    }

    static void Anvil(MeshBuilder b)
    {
        b.Smooth = 25;
        b.Color = Wood;
        b.Lathe(new(0, 0, 0.66f), 9, (0, 0.2f), (0.42f, 0.19f), (0.43f, 0.16f));
        b.Color = Iron;
        b.Box(new(0, 0.5f, 0.66f), new(0.2f, 0.16f, 0.2f), 0.02f, 0.8f);
        b.Box(new(0.02f, 0.635f, 0.66f), new(0.42f, 0.11f, 0.2f), 0.015f);
        // The horn begins at x -0.18, a little inside the slab, whose side is at -0.19, so no gap
        // shows.
        b.Loft(7, [new(-0.18f, 0.645f, 0.66f, 0.045f, 0.085f), new(-0.29f, 0.66f, 0.66f, 0.03f, 0.05f), new(-0.4f, 0.68f, 0.66f, 0.004f, 0.004f)]);
        b.Material = "glow";
        b.Color = 0xFF8A2E;
        // The slab's top is at 0.635 + 0.055 = 0.69 and the bar's underside at 0.692, so the faces
        // don't coincide.
        b.Box(new(0.04f, 0.705f, 0.67f), new(0.3f, 0.026f, 0.05f), 0.008f);
        b.Material = "skin";
        b.Smooth = 70;
    }
}
