/*
 * Builds the gate guard, a broad figure in a scale coat with helmet, shoulder plates and spear,
 * and returns him with a watching idle and the shared Stroll. The scales are set row by row on the
 * same trunk shell that carries jacket and belt, so they follow its shape. Smooth, like Color,
 * stays on the mesh until it is set again, and is therefore put back to 70 after the hard-edged
 * parts.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

static partial class Villagers
{
    /// <summary>The gate's captain: scale coat, red plume, a spear that has seen little use.</summary>
    public static (Figure, Clip[]) Guard()
    {
        const uint Skin = 0xE0A87C, Hair = 0x2E2630, Plate = 0x7C8CA6, Deep = 0x46536E;
        var f = new Figure(new(0.2f, 0.09f));
        var trunk = Figure.Trunk(1.14f, 1.08f);
        f.Head(new(Skin, Hair, 0x3A4A5A, 0.64f, -0.003f, true));
        f.Beard(Hair, 0.045f, 0.6f);
        f.Cap(Hair, 0.012f, static angle => angle < 70 ? 0.72f : 0.42f);
        f.Helmet();
        f.Hands(Skin, 1, 1.2f);
        f.Trousers(0x5A3A3A, 1.1f);
        f.Boots(0x4A3026, Plate, 0.66f);
        f.Jacket(trunk, Deep, Red);
        var b = f.On("Bip001 Spine", "Bip001 Spine1");
        b.Smooth = 25;
        for (var row = 0; row < 4; row++)
            for (var i = 0; i < 7; i++)
            {
                // Plates stand 21 degrees apart, with odd rows shifted by half a step, as on a
                // tiled roof. Even rows run from -63 to 63 with seven plates; odd rows from -52.5
                // to 52.5 with six.
                var angle = (i - 3 + (row & 1) * 0.5f) * 21f;
                // Drops the seventh plate of an odd row, which would stand at 73.5 degrees and
                // make the row lopsided.
                if (MathF.Abs(angle) > 66) continue;
                // The lighter plates move one place over with each row (i = 5, 4, 3, 2), so they
                // read as a slanting glint and not as a column.
                b.Color = (row + i) % 5 == 0 ? Tint.Lighter(Plate, 0.2f) : Plate;
                // A plate is 0.072 high while rows are 0.062 apart, so neighbouring rows overlap
                // by 0.01. The offset shrinks from 0.024 to 0.018 going up, which leaves the lower
                // row outside.
                trunk.Patch(b, angle, 1.1f + row * 0.062f, 0.024f - row * 0.002f, new(-0.024f, 0.038f), new(0.024f, 0.038f), new(0.025f, -0.012f),
                    new(0, -0.034f),
                    new(-0.025f, -0.012f));
            }
        b.Smooth = 70;
        f.Arms(Deep, Red, Skin, 0.6f, 1.05f);
        f.BothSides(() =>
        {
            f.Limb("Bip001 R UpperArm", "Bip001 R Forearm", 8, (0.62f, 0.046f, 0.05f, Brass), (0.64f, 0.06f, 0.062f, Brass), (0.67f, 0.058f, 0.06f, Plate),
                (0.93f, 0.044f, 0.048f, Plate), (0.97f, 0.044f, 0.048f, Brass), (0.975f, 0.03f, 0.034f, Brass));
            f.On("Bip001 R UpperArm", "Bip001 R Clavicle");
            // Three shells, each starting 0.04 higher than the last and 0.008 narrower, stacked in
            // the shoulder's tilted space; the brass ring at the foot of each marks the steps.
            using (f.Mesh.Push(f.Place("Bip001 R UpperArm") + new Vector3(0.012f, 0.012f, 0), new(0, 0, -38)))
                for (var layer = 0; layer < 3; layer++)
                    f.Mesh.Loft(8, [new(0, -0.05f + layer * 0.04f, 0, 0.098f - layer * 0.008f, 0.1f - layer * 0.008f, Brass),
                        new(0, -0.04f + layer * 0.04f, 0, 0.1f - layer * 0.008f, 0.102f - layer * 0.008f, Plate),
                        new(0, 0.01f + layer * 0.036f, 0, 0.08f - layer * 0.016f, 0.082f - layer * 0.016f, Plate),
                        new(0, 0.03f + layer * 0.032f, 0, 0.01f, 0.01f, Plate)], open: true);
        });
        f.Skirt("Coat", 1.05f, 0.66f, new(0.14f, 0.106f), new(0.2f, 0.18f), Deep, 0.03f, 26, Deep, Deep, Red);
        f.Belt(trunk, 1.03f, 0.075f, 0x5A3A2A, Brass);
        f.Held(static b =>
        {
            b.Color = Red;
            b.Loft(6, [new(0, 0, -1.02f, 0.016f, 0.016f), new(0, 0, 0.98f, 0.016f, 0.016f)]);
            b.Color = Steel;
            b.Smooth = 20;
            // Four sides, 0.016 by 0.05 at the widest, make a flat blade that runs to a point; the
            // low Smooth keeps its edges crisp.
            b.Loft(4, [new(0, 0, 0.98f, 0.02f, 0.02f), new(0, 0, 1.08f, 0.016f, 0.05f), new(0, 0, 1.36f, 0.002f, 0.002f)]);
            b.Smooth = 70;
            b.Color = Brass;
            b.Ball(new(0, 0, 0.97f), 0.032f, 7, 5);
            b.Color = 0xF04A30;
            // The plume hangs from just under the brass ball down to 0.74, so its rings run
            // backward along the shaft.
            b.Loft(8, [new(0, 0, 0.95f, 0.026f, 0.026f), new(0, 0, 0.88f, 0.05f, 0.05f), new(0, 0, 0.78f, 0.034f, 0.034f), new(0, 0, 0.74f, 0.008f, 0.008f)]);
        });
        f.Finish();
        var watch = new Posture().With((Hips, 0, -0.012f, 0), (HipsTurn, 0, 4, 0), (Chest, -5, 0, 0), (FootR, 0.05f, 0, 0), (StepR, 0, 26, 0),
            (FootL, -0.05f, 0, 0.02f), (StepL, 0, -20, 0),
            (HandR, 0.17f, -0.13f, 0.24f), (BladeR, 0, 1, 0.1f), (ElbowR, 1, -0.7f, -0.2f), (HandL, -0.13f, -0.31f, 0.06f), (BladeL, 0.8f, 0, 0.6f),
                (ElbowL, -1, 0.1f, -0.5f));
        return (f, [Idle(3.4f, watch, (Look, 0, 10, 0)), Stroll]);
    }
}
