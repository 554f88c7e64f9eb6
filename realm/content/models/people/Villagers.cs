using System.Numerics;
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Acting;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

/// <summary>The people of the river town. Each has a trade that one sees from across the square.</summary>
static class Villagers
{
    const uint Straw = 0xE0BC66, Wood = 0x8A5A3A, Brass = 0xE0AE52, Iron = 0x5A6070, Steel = 0xC9D2DA, Cream = 0xF0E4CC, Red = 0xD9452E;

    static Clip Idle(float seconds, Posture posture, params (Part Part, float X, float Y, float Z)[] sway) => new("stand", seconds, (pose, t) =>
    {
        var now = posture.Plus((Hips, 0, 0.005f * Wave(t), 0), (Chest, -1.6f * Wave(t, 0.08f), 0, 0), (Look, 0.8f * Wave(t, 0.2f), 5 * Wave(t, 0.1f), 0));
        foreach (var (part, x, y, z) in sway) now[part] += new Vector3(x, y, z) * Wave(t, 0.15f);
        now.Apply(pose);
    }, 0) { IsLooped = true, Wind = new(0.6f, 0, -1) };

    static Clip Stroll => new("walk", 1, static (pose, t) => Walk(t).Apply(pose), 1) { IsLooped = true, Wind = new(0, 0, -3) };

    /// <summary>An old man in a straw cape, leaning on his pole.</summary>
    public static (Figure, Clip[]) Ferryman()
    {
        const uint Skin = 0xD19A6C, Gray = 0xCFCBC2, Teal = 0x4F8791;
        var f = new Figure(new(0.178f, 0.086f));
        var trunk = Figure.Trunk(0.96f, 1);
        f.Head(new(Skin, Gray, 0x5A4030, 0.66f, 0.004f));
        f.Cap(Gray, 0.012f, static angle => angle < 80 ? 0.76f : 0.4f);
        f.Beard(Gray, 0.2f, 1.1f);
        f.Hands(Skin, 0.9f);
        f.Trousers(0x46566B, 1.15f, 0.62f);
        f.Boots(Skin, Skin, 0.86f);
        f.Jacket(trunk, Teal, Cream);
        f.Arms(Teal, Cream, Skin, 0.62f, 0.95f);
        f.Belt(trunk, 1.03f, 0.05f, Wood, Wood);
        f.Skirt("Hem", 1.04f, 0.74f, new(0.13f, 0.1f), new(0.19f, 0.16f), Teal, new(0.1f, 0.15f), 0.04f, 20, Teal, Teal, Cream);
        var b = f.On("Bip001 Spine1", "Bip001 Neck", "Bip001 R UpperArm", "Bip001 L UpperArm");
        b.Loft(20, [new(0, 1.14f, -0.02f, 0.25f, 0.18f, Tint.Darker(Straw, 0.4f)), new(0, 1.2f, -0.02f, 0.285f, 0.205f, Straw), new(0, 1.29f, -0.015f, 0.25f, 0.17f, Tint.Darker(Straw, 0.14f)), new(0, 1.31f, -0.015f, 0.262f, 0.18f, Straw), new(0, 1.41f, -0.01f, 0.13f, 0.11f, Tint.Darker(Straw, 0.14f)), new(0, 1.45f, -0.01f, 0.075f, 0.075f, Straw)],
            open: true, bend: static (r, angle) => 1 + (r is 1 or 3 ? 0.04f : 0) * MathF.Cos(angle * 10));
        f.StrawHat(Straw, 0.34f);
        f.Held(static b =>
        {
            b.Color = Wood;
            b.Loft(6, [new(0, 0, -1.0f, 0.017f, 0.017f), new(0, 0, 0.2f, 0.021f, 0.021f), new(0, 0, 1.25f, 0.016f, 0.016f)]);
            b.Color = Red;
            b.Loft(6, [new(0, 0, 0.98f, 0.022f, 0.022f), new(0, 0, 1.08f, 0.022f, 0.022f)]);
        });
        f.Finish();
        var lean = new Posture().With((Hips, 0.02f, -0.03f, -0.02f), (HipsTurn, 4, 0, 3), (Spine, 7, 0, -2), (Chest, 8, 4, -2), (Look, 0, 0, 3), (FootR, 0.03f, 0, 0.06f), (StepR, 0, 16, 0), (FootL, -0.03f, 0, -0.04f), (StepL, 0, -14, 0),
            (HandR, 0.12f, -0.13f, 0.32f), (BladeR, 0.02f, 1, 0.16f), (ElbowR, 0.9f, -0.7f, -0.1f), (HandL, -0.08f, -0.46f, 0.08f));
        return (f, [Idle(3.8f, lean, (HandL, 0, 0.01f, 0.02f)), Stroll]);
    }

    /// <summary>Strikes the anvil that stands before him.</summary>
    public static (Figure, Clip[]) Smith()
    {
        const uint Skin = 0xC98A5E, Hair = 0x3A2A26, Hide = 0x8C5636;
        var f = new Figure(new(0.218f, 0.095f));
        var trunk = Figure.Trunk(1.24f, 1.12f, 0.02f);
        f.Head(new(Skin, Hair, 0x4A3424, 0.74f, -0.003f));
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
        f.BothSides(() => trunk.Band(b, 0.035f, 0.014f, 6, new(34, 1.28f), new(60, 1.36f), new(88, 1.385f), new(130, 1.36f)));
        f.Arms(Hide, Brass, Skin, 0.16f, 1.32f);
        f.BothSides(() =>
        {
            b.Color = Hide;
            f.Limb("Bip001 R UpperArm", "Bip001 R Forearm", 8, (0.7f, 0.05f, 0.052f, null), (0.71f, 0.062f, 0.064f, null), (0.94f, 0.048f, 0.052f, null), (0.95f, 0.036f, 0.04f, null));
        });
        f.Belt(trunk, 1.02f, 0.075f, 0x4A3026, Brass);
        f.Ribbon("Apron", "Bip001 Pelvis", new(0.06f, 0.15f, 1, 0.05f), 0.34f, -Vector3.UnitX, Hide, new(0, 1, 0.135f), new(0, 0.78f, 0.175f), new(0, 0.52f, 0.19f));
        f.Held(static b =>
        {
            b.Color = Wood;
            b.Loft(6, [new(0, 0, -0.1f, 0.018f, 0.018f), new(0, 0, 0.36f, 0.016f, 0.016f)]);
            b.Color = Iron;
            b.Smooth = 25;
            b.Box(new(0, 0, 0.38f), new(0.1f, 0.2f, 0.1f), 0.015f);
            b.Smooth = 70;
        });
        Anvil(f.On("root"));
        f.Finish();
        var work = new Posture().With((Hips, 0, -0.07f, -0.03f), (HipsTurn, 8, 10, 0), (Spine, 8, 0, 0), (Chest, 10, 0, 0), (Look, 22, 0, 0), (FootR, 0.05f, 0, -0.1f), (StepR, 0, 30, 0), (FootL, -0.05f, 0, 0.08f), (StepL, 0, -14, 0),
            (HandR, 0.1f, -0.14f, 0.34f), (BladeR, -0.1f, 0.9f, 0.9f), (HandL, -0.02f, -0.36f, 0.34f), (BladeL, 0.2f, 0, 1), (ElbowR, 0.9f, -0.6f, -0.3f));
        var strike = new Moves(work)
            .At(0.34f, (HandR, 0.2f, 0.24f, -0.02f), (BladeR, 0.1f, 1, -0.7f), (Chest, -4, 14, 0), (Hips, 0, -0.04f, -0.05f), (Look, 14, 0, 0))
            .At(0.42f, (HandR, 0.2f, 0.26f, 0), (Chest, -5, 14, 0)).At(0.52f, (HandR, -0.02f, -0.27f, 0.42f), (BladeR, 0, -0.12f, 1), (Chest, 20, -8, 0), (Hips, 0, -0.1f, 0)).At(0.6f, (HandR, 0, -0.21f, 0.42f), (BladeR, 0, 0.12f, 1), (Chest, 18, -6, 0));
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
        b.Loft(7, [new(-0.18f, 0.645f, 0.66f, 0.045f, 0.085f), new(-0.29f, 0.66f, 0.66f, 0.03f, 0.05f), new(-0.4f, 0.68f, 0.66f, 0.004f, 0.004f)]);
        b.Material = "glow hot iron";
        b.Color = 0xFF8A2E;
        b.Box(new(0.04f, 0.705f, 0.67f), new(0.3f, 0.026f, 0.05f), 0.008f);
        b.Material = "skin";
        b.Smooth = 70;
    }

    /// <summary>The tea house's keeper, round and content, with his pot always warm.</summary>
    public static (Figure, Clip[]) Innkeeper()
    {
        const uint Skin = 0xF0BE94, Hair = 0x2E2630, Green = 0x4E8F63, Deep = 0x2F5F48;
        var f = new Figure(new(0.192f, 0.1f));
        var trunk = Figure.Trunk(1.1f, 1.34f, 0.07f);
        f.Head(new(Skin, Hair, 0x4A3424, 0.7f, 0.008f));
        f.Cap(Hair, 0.012f, static angle => angle < 70 ? 0.78f : 0.42f);
        f.Beard(Hair, 0.05f, 0.5f);
        var b = f.On("Bip001 Head");
        b.Loft(12, [new(0, 1.735f, -0.006f, 0.135f, 0.138f, Deep), new(0, 1.74f, -0.006f, 0.146f, 0.15f, Brass), new(0, 1.765f, -0.006f, 0.146f, 0.15f, Brass), new(0, 1.77f, -0.006f, 0.138f, 0.142f, Deep), new(0, 1.84f, -0.01f, 0.115f, 0.12f, Deep), new(0, 1.87f, -0.012f, 0.06f, 0.062f, Deep), new(0, 1.875f, -0.012f, 0.003f, 0.003f, Deep)], open: true);
        b.Color = Red;
        b.Ball(new(0, 1.885f, -0.012f), 0.02f, 7, 5);
        f.Hands(Skin, 0.9f);
        f.Trousers(Cream, 1.1f, 0.85f);
        f.Boots(0x2E2630, 0xF0E4CC, 0.24f);
        f.Jacket(trunk, Green, Cream);
        f.Arms(Green, Cream, Skin, 0.9f, 1.15f);
        f.Belt(trunk, 1.04f, 0.06f, Deep, Brass);
        f.Skirt("Robe", 1.05f, 0.26f, new(0.165f, 0.175f), new(0.25f, 0.25f), Deep, new(0.08f, 0.16f, 1.1f, 0.03f), 0.035f, 14, Green, Deep, Brass);
        f.Held(static b =>
        {
            b.Color = 0xB5553A;
            b.Ball(new(0, -0.01f, 0.12f), new Vector3(0.085f, 0.075f, 0.085f), 10, 7);
            b.Tube(5, 4, static t => 0.018f - 0.007f * t, new(0, -0.02f, 0.19f), new(0, 0.01f, 0.25f), new(0, 0.06f, 0.28f));
            b.Tube(5, 6, static _ => 0.011f, new(0, 0.04f, 0.05f), new(0, 0.05f, 0), new(0, -0.03f, -0.005f), new(0, -0.05f, 0.045f));
            b.Color = Brass;
            b.Ball(new(0, 0.072f, 0.12f), new Vector3(0.035f, 0.016f, 0.035f), 7, 4);
        });
        f.Held(static b =>
        {
            b.Color = Wood;
            b.Lathe(new(0.02f, -0.015f, 0.09f), 12, (0, 0.13f), (0.008f, 0.145f), (0.025f, 0.145f), (0.026f, 0.13f), (0.012f, 0.125f));
            b.Color = 0xE8F0EC;
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0.06f, 0.06f), (-0.02f, 0.13f), (0, 0.03f)]) b.Lathe(new(x, 0, z), 7, (0, 0.016f), (0.045f, 0.03f), (0.046f, 0.026f), (0.025f, 0.02f));
        }, "L");
        f.Finish();
        var serve = new Posture().With((Hips, 0, -0.01f, 0), (HipsTurn, -2, 0, 0), (Chest, -4, 0, 0), (FootR, 0.03f, 0, 0), (StepR, 0, 24, 0), (FootL, -0.03f, 0, 0.02f), (StepL, 0, -24, 0),
            (HandR, 0.08f, -0.24f, 0.32f), (BladeR, -0.2f, 0.05f, 1), (HandL, -0.1f, -0.26f, 0.32f), (BladeL, 0.05f, 0, 1), (ElbowR, 0.8f, -0.8f, -0.4f), (ElbowL, -0.8f, -0.8f, -0.4f));
        var pour = new Moves(serve).At(0.3f, (Look, 0, -8, 0)).At(0.55f, (HandR, -0.1f, -0.06f, 0.36f), (BladeR, -0.35f, -0.45f, 1), (Look, 18, -14, 0), (Chest, 3, -8, 0)).At(0.72f, (HandR, -0.11f, -0.04f, 0.36f), (BladeR, -0.35f, -0.55f, 1), (Look, 18, -14, 0)).At(0.9f, (HandR, 0.08f, -0.24f, 0.32f));
        return (f, [new("stand", 4.5f, pour.Apply, 0) { IsLooped = true }, Stroll]);
    }

    /// <summary>A girl with a basket of herbs on her back.</summary>
    public static (Figure, Clip[]) Herbalist()
    {
        const uint Skin = 0xF3C9A4, Hair = 0x4A3230, Jade = 0x5FBF95, Deep = 0x2F7F6A;
        var f = new Figure(new(0.15f, 0.08f));
        var trunk = Figure.Trunk(0.8f, 0.84f);
        f.Head(new(Skin, Hair, 0x3F8F6A, 1.1f, 0.006f));
        f.Cap(Hair, 0.018f, static angle => angle < 70 ? 0.78f - 0.003f * angle : 0.5f - 0.0036f * (angle - 70));
        var b = f.On("Bip001 Head");
        f.BothSides(() => { f.Lock(Hair, 0.03f, 0.013f, new(0.004f, 1.79f, 0.07f), new(0.042f, 1.74f, 0.126f), new(0.088f, 1.65f, 0.103f)); f.Lock(Hair, 0.016f, 0.022f, new(0.108f, 1.7f, 0.05f), new(0.134f, 1.6f, 0.064f), new(0.12f, 1.49f, 0.062f)); });
        b.Color = Cream;
        b.Grid(12, 3, static (u, v) => Figure.Skull.At(112 - u * 224, 1.795f - 0.1f * (1 - v) - 0.05f * MathF.Abs(u - 0.5f), 0.027f + 0.006f * v) + new Vector3(0, 0.028f * v, 0), 0.006f, static (_, v) => v < 0.2f ? Red : Cream);
        Vector3[] braid = [new(-0.06f, 1.58f, -0.1f), new(-0.13f, 1.43f, -0.04f), new(-0.14f, 1.27f, 0.09f), new(-0.13f, 1.1f, 0.13f)];
        f.OnSoft(["Bip001 Head", "Bip001 Spine1", .. f.Rig.Chain("Braid", "Bip001 Spine1", new(0.16f, 0.12f, 0.8f, 0), braid)]);
        b.Color = Hair;
        b.Tube(6, 12, static t => 0.034f - 0.012f * t + 0.006f * MathF.Cos(t * 38), braid);
        b.Color = Red;
        b.Ball(braid[3] + new Vector3(0, 0.02f, 0), 0.026f, 7, 5);
        f.Hands(Skin, 0.7f, 1.02f);
        f.Trousers(Deep, 0.95f);
        f.Boots(0x8A6040, Cream, 0.5f);
        f.Jacket(trunk, Jade, Cream);
        f.Arms(Jade, Cream, Skin, 0.78f, 0.84f);
        f.Belt(trunk, 1.06f, 0.08f, Red, Red);
        f.Skirt("Skirt", 1.07f, 0.48f, new(0.108f, 0.086f), new(0.21f, 0.2f), Deep, new(0.06f, 0.16f, 1.1f, 0.03f), 0.05f, 8, Jade, Deep, Cream);
        Basket(f.On("Bip001 Spine1"));
        f.Finish();
        var stand = new Posture().With((Hips, -0.014f, -0.012f, 0), (HipsTurn, 0, 6, -3), (Spine, 3, 0, 2), (Chest, 2, -4, 2), (Look, -2, 0, 5), (FootR, -0.01f, 0, -0.02f), (StepR, 0, 22, 0), (FootL, 0, 0, 0.05f), (StepL, 0, -8, 0),
            (HandR, -0.05f, -0.15f, 0.14f), (BladeR, -0.5f, 1, 0.2f), (HandL, 0.05f, -0.15f, 0.14f), (BladeL, 0.5f, 1, 0.2f), (ElbowR, 1, -0.9f, 0), (ElbowL, -1, -0.9f, 0));
        return (f, [Idle(3, stand, (Hips, 0.008f, 0, 0), (Look, 0, 0, 3)), Stroll]);
    }

    static void Basket(MeshBuilder b)
    {
        b.Color = 0xB98A4C;
        b.Loft(12, [new(0, 0.98f, -0.22f, 0.1f, 0.08f), new(0, 1.0f, -0.22f, 0.12f, 0.1f), new(0, 1.3f, -0.24f, 0.165f, 0.13f), new(0, 1.32f, -0.24f, 0.178f, 0.143f, Straw), new(0, 1.345f, -0.24f, 0.176f, 0.141f, Straw), new(0, 1.34f, -0.24f, 0.15f, 0.115f, 0x5A4026), new(0, 1.28f, -0.24f, 0.13f, 0.1f, 0x3A2A20)],
            bend: static (r, angle) => 1 + (r < 3 ? 0.02f : 0) * MathF.Cos(angle * 12));
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            Vector3 foot = new(sin * 0.09f, 1.28f, -0.24f + cos * 0.07f), tip = foot + new Vector3(sin * 0.1f, 0.2f + 0.05f * (i % 3), cos * 0.09f);
            b.Color = (i % 3) switch { 0 => 0x6FCF8A, 1 => 0x3F9F72, _ => 0xA9D96A };
            b.Tube(4, 3, static t => 0.008f + 0.018f * MathF.Sin(t * 3), foot, (foot + tip) / 2, tip);
            b.Color = (i & 1) == 0 ? 0xF58FB0u : 0xFFE08Au;
            if (i % 3 != 1) b.Ball(tip, 0.022f, 6, 4);
        }
    }

    /// <summary>The lantern festival's envoy with the first lotus light.</summary>
    public static (Figure, Clip[]) Envoy()
    {
        const uint Skin = 0xF7D3B5, Hair = 0x2A2230, White = 0xF4EEE2, Night = 0x39406E;
        var f = new Figure(new(0.156f, 0.082f));
        var trunk = Figure.Trunk(0.84f, 0.86f);
        f.Head(new(Skin, Hair, 0x5A4A8A, 1.02f));
        f.Cap(Hair, 0.018f, static angle => angle < 70 ? 0.8f - 0.003f * angle : 0.48f - 0.005f * (angle - 70));
        f.On("Bip001 Head");
        f.BothSides(() => f.Lock(Hair, 0.028f, 0.013f, new(0.006f, 1.79f, 0.07f), new(0.05f, 1.745f, 0.122f), new(0.098f, 1.65f, 0.094f), new(0.114f, 1.52f, 0.07f)));
        var b = f.Mesh;
        // A tall lacquered cap with two long wings, as only envoys wear.
        b.Loft(8, [new(0, 1.775f, -0.02f, 0.086f, 0.086f, Night), new(0, 1.79f, -0.02f, 0.096f, 0.096f, Brass), new(0, 1.81f, -0.02f, 0.094f, 0.094f, Brass), new(0, 1.815f, -0.02f, 0.082f, 0.082f, Night), new(0, 1.93f, -0.035f, 0.086f, 0.074f, Night), new(0, 1.965f, -0.04f, 0.05f, 0.045f, Night)]);
        f.BothSides(() => f.Ribbon("Wing R ", "Bip001 Head", new(0.03f, 0.08f, 0.6f), 0.05f, Vector3.UnitX, Red, new(0.04f, 1.83f, -0.1f), new(0.09f, 1.72f, -0.17f), new(0.12f, 1.56f, -0.18f), new(0.13f, 1.38f, -0.19f)));
        Vector3[] fall = [new(0, 1.66f, -0.1f), new(0, 1.45f, -0.13f), new(0, 1.2f, -0.16f), new(0, 0.98f, -0.165f)];
        f.OnSoft(["Bip001 Head", .. f.Rig.Chain("Hair", "Bip001 Head", new(0.06f, 0.12f), fall)]);
        foreach (var x in (ReadOnlySpan<float>)[-0.06f, 0, 0.06f]) f.Lock(Hair, 0.044f, 0.03f, [.. fall.Select((p, i) => p + new Vector3(x * (1 - 0.15f * i), 0, MathF.Abs(x) * 0.3f))]);
        f.Hands(Skin, 0.9f, 1.02f);
        f.Trousers(White, 0.85f, 0.9f);
        f.Boots(Night, Brass, 0.24f);
        f.Jacket(trunk, White, Red);
        f.Arms(White, Red, Skin, 0.55f, 0.84f);
        f.Skirt("Robe", 1.09f, 0.12f, new(0.106f, 0.088f), new(0.24f, 0.23f), Night, new(0.035f, 0.16f, 1.1f, 0.032f), 0.05f, 8, White, 0xF2A08A, Red);
        f.Belt(trunk, 1.08f, 0.075f, Red, Brass);
        f.Shade();
        f.Sleeves(White, Red, 0xF2A08A, 0.42f);
        f.Held(LotusLamp);
        f.Finish();
        var stand = new Posture().With((Hips, 0.01f, -0.01f, 0), (HipsTurn, 0, -6, 2), (Chest, -3, 4, -1), (FootR, -0.02f, 0, 0.04f), (StepR, 0, 12, 0), (FootL, 0.01f, 0, -0.02f), (StepL, 0, -20, 0),
            (HandR, 0.05f, -0.16f, 0.32f), (BladeR, 0.12f, 1, 0.45f), (HandL, 0.1f, -0.24f, 0.27f), (BladeL, 0.6f, 0.7f, 0.4f), (ElbowR, 0.9f, -0.8f, -0.1f), (ElbowL, -0.9f, -0.8f, -0.1f));
        return (f, [Idle(3.6f, stand, (HandR, 0, 0.012f, 0), (HandL, 0, 0.012f, 0)), Stroll]);
    }

    static void LotusLamp(MeshBuilder b)
    {
        b.Color = Wood;
        b.Tube(6, 9, static _ => 0.012f, new(0, 0, -0.55f), new(0, 0, 0.3f), new(0, 0.01f, 0.72f), new(0, 0.12f, 0.86f), new(0, 0.25f, 0.8f));
        b.Material = "glow lotus";
        // With the pole upright, y points backward to her and -z down.
        Vector3 heart = new(0, 0.25f, 0.62f);
        b.Color = 0xFFE9A8;
        b.Ball(heart, new Vector3(0.055f, 0.055f, 0.06f), 8, 6);
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 6 + (i & 1) * 0.1f);
            var (reach, high) = ((i & 1) == 0 ? 0.13f : 0.09f, (i & 1) == 0 ? 0.05f : 0.12f);
            b.Color = (i & 1) == 0 ? 0xFF8FA0u : 0xFFC2B0u;
            var out2 = new Vector3(sin, cos, 0);
            b.Tube(4, 3, static t => 0.006f + 0.03f * MathF.Sin(t * 2.8f), heart + new Vector3(0, 0, -0.05f), heart + out2 * reach * 0.8f + new Vector3(0, 0, -0.02f), heart + out2 * reach + new Vector3(0, 0, high));
        }
        b.Material = "skin";
        b.Color = Red;
        b.Tube(5, 3, static t => 0.008f + 0.014f * t, heart + new Vector3(0, 0, -0.07f), heart + new Vector3(0, 0, -0.16f), heart + new Vector3(0, 0, -0.25f));
    }

    /// <summary>The gate's captain: scale coat, red plume, a spear that has seen little use.</summary>
    public static (Figure, Clip[]) Guard()
    {
        const uint Skin = 0xE0A87C, Hair = 0x2E2630, Plate = 0x7C8CA6, Deep = 0x46536E;
        var f = new Figure(new(0.2f, 0.09f));
        var trunk = Figure.Trunk(1.14f, 1.08f);
        f.Head(new(Skin, Hair, 0x3A4A5A, 0.72f, -0.003f));
        f.Beard(Hair, 0.045f, 0.6f);
        var b = f.On("Bip001 Head");
        b.Loft(14, [new(0, 1.62f, -0.012f, 0.136f, 0.14f, Deep), new(0, 1.7f, -0.008f, 0.15f, 0.155f, Plate), new(0, 1.705f, -0.008f, 0.158f, 0.164f, Brass), new(0, 1.73f, -0.008f, 0.158f, 0.164f, Brass), new(0, 1.735f, -0.008f, 0.148f, 0.152f, Plate), new(0, 1.81f, -0.01f, 0.115f, 0.12f, Plate), new(0, 1.87f, -0.012f, 0.045f, 0.045f, Plate), new(0, 1.9f, -0.012f, 0.025f, 0.025f, Brass), new(0, 1.94f, -0.012f, 0.012f, 0.012f, Brass)],
            open: true, bend: static (r, angle) => r < 2 && MathF.Sin(angle) > 0.35f ? 0.86f : 1);
        f.Ribbon("Plume", "Bip001 Head", new(0.06f, 0.08f, 0.5f), 0.09f, Vector3.UnitX, Red, new(0, 1.93f, -0.02f), new(0, 1.98f, -0.13f), new(0, 1.86f, -0.25f), new(0, 1.68f, -0.28f));
        f.Hands(Skin, 1, 1.2f);
        f.Trousers(0x5A3A3A, 1.1f);
        f.Boots(0x4A3026, Plate, 0.66f);
        f.Jacket(trunk, Deep, Red);
        b = f.On("Bip001 Spine", "Bip001 Spine1");
        b.Smooth = 25;
        for (var row = 0; row < 4; row++)
            for (var i = 0; i < 7; i++)
            {
                var angle = (i - 3 + (row & 1) * 0.5f) * 21f;
                if (MathF.Abs(angle) > 66) continue;
                b.Color = (row + i) % 5 == 0 ? Tint.Lighter(Plate, 0.2f) : Plate;
                trunk.Patch(b, angle, 1.1f + row * 0.062f, 0.024f - row * 0.002f, new(-0.024f, 0.038f), new(0.024f, 0.038f), new(0.025f, -0.012f), new(0, -0.034f), new(-0.025f, -0.012f));
            }
        b.Smooth = 70;
        f.Arms(Deep, Red, Skin, 0.6f, 1.05f);
        f.BothSides(() =>
        {
            f.Limb("Bip001 R UpperArm", "Bip001 R Forearm", 8, (0.62f, 0.046f, 0.05f, Brass), (0.64f, 0.06f, 0.062f, Brass), (0.67f, 0.058f, 0.06f, Plate), (0.93f, 0.044f, 0.048f, Plate), (0.97f, 0.044f, 0.048f, Brass), (0.975f, 0.03f, 0.034f, Brass));
            f.On("Bip001 R UpperArm", "Bip001 R Clavicle");
            using (f.Mesh.Push(f.Place("Bip001 R UpperArm") + new Vector3(0.012f, 0.012f, 0), new(0, 0, -38)))
                for (var layer = 0; layer < 3; layer++)
                    f.Mesh.Loft(8, [new(0, -0.05f + layer * 0.04f, 0, 0.098f - layer * 0.008f, 0.1f - layer * 0.008f, Brass), new(0, -0.04f + layer * 0.04f, 0, 0.1f - layer * 0.008f, 0.102f - layer * 0.008f, Plate), new(0, 0.01f + layer * 0.036f, 0, 0.08f - layer * 0.016f, 0.082f - layer * 0.016f, Plate), new(0, 0.03f + layer * 0.032f, 0, 0.01f, 0.01f, Plate)], open: true);
        });
        f.Skirt("Coat", 1.05f, 0.58f, new(0.14f, 0.106f), new(0.23f, 0.205f), Deep, new(0.08f, 0.16f, 1.2f, 0.028f), 0.03f, 26, Deep, Deep, Red);
        f.Belt(trunk, 1.03f, 0.075f, 0x5A3A2A, Brass);
        f.Held(static b =>
        {
            b.Color = Red;
            b.Loft(6, [new(0, 0, -1.02f, 0.016f, 0.016f), new(0, 0, 0.98f, 0.016f, 0.016f)]);
            b.Color = Steel;
            b.Smooth = 20;
            b.Loft(4, [new(0, 0, 0.98f, 0.02f, 0.02f), new(0, 0, 1.08f, 0.016f, 0.05f), new(0, 0, 1.36f, 0.002f, 0.002f)]);
            b.Smooth = 70;
            b.Color = Brass;
            b.Ball(new(0, 0, 0.97f), 0.032f, 7, 5);
            b.Color = 0xF04A30;
            b.Loft(8, [new(0, 0, 0.95f, 0.026f, 0.026f), new(0, 0, 0.88f, 0.05f, 0.05f), new(0, 0, 0.78f, 0.034f, 0.034f), new(0, 0, 0.74f, 0.008f, 0.008f)]);
        });
        f.Finish();
        var watch = new Posture().With((Hips, 0, -0.012f, 0), (HipsTurn, 0, 4, 0), (Chest, -5, 0, 0), (FootR, 0.05f, 0, 0), (StepR, 0, 26, 0), (FootL, -0.05f, 0, 0.02f), (StepL, 0, -20, 0),
            (HandR, 0.17f, -0.13f, 0.24f), (BladeR, 0, 1, 0.1f), (ElbowR, 1, -0.7f, -0.2f), (HandL, -0.13f, -0.31f, 0.06f), (BladeL, 0.8f, 0, 0.6f), (ElbowL, -1, 0.1f, -0.5f));
        return (f, [Idle(3.4f, watch, (Look, 0, 10, 0)), Stroll]);
    }

    /// <summary>A child with a pinwheel who can't stand still.</summary>
    public static (Figure, Clip[]) Child()
    {
        const uint Skin = 0xF7CDA8, Hair = 0x3A2A2E, Yellow = 0xF2B93E, Blue = 0x4A86B8;
        var f = new Figure(new(0.148f, 0.082f));
        var trunk = Figure.Trunk(0.82f, 1.06f, 0.02f);
        f.Head(new(Skin, Hair, 0x5A3A2A, 1.2f, 0.012f));
        f.Cap(Hair, 0.014f, static angle => angle < 70 ? 0.76f : 0.48f - 0.003f * (angle - 70));
        f.BothSides(() =>
        {
            f.On("Bip001 Head");
            f.Mesh.Color = Hair;
            f.Mesh.Ball(new(0.1f, 1.815f, -0.02f), 0.052f, 8, 6);
            f.Mesh.Color = Red;
            f.Mesh.Ball(new(0.072f, 1.78f, -0.012f), 0.028f, 7, 4);
        });
        foreach (var x in (ReadOnlySpan<float>)[-0.05f, -0.017f, 0.017f, 0.05f]) f.Lock(Hair, 0.024f, 0.012f, new(x * 0.6f, 1.79f, 0.07f), new(x, 1.745f, 0.128f - MathF.Abs(x) * 0.2f), new(x * 1.15f, 1.685f, 0.13f - MathF.Abs(x) * 0.25f));
        f.Hands(Skin, 0.9f, 1.1f);
        f.Trousers(Blue, 1.15f);
        f.Boots(0xB5553A, Cream, 0.4f);
        f.Jacket(trunk, Yellow, Red);
        f.Arms(Yellow, Red, Skin, 0.8f, 0.95f);
        f.Skirt("Hem", 1.04f, 0.78f, new(0.136f, 0.108f), new(0.2f, 0.18f), Red, new(0.1f, 0.15f), 0.04f, 16, Yellow, Yellow, Red);
        f.Belt(trunk, 1.04f, 0.05f, Red, Red);
        f.Held(static b =>
        {
            b.Color = Wood;
            b.Loft(5, [new(0, 0, -0.12f, 0.009f, 0.009f), new(0, 0, 0.42f, 0.008f, 0.008f)]);
        });
        // The wheel has a bone of its own, to turn.
        var hub = f.Place("Bone026") + new Vector3(0, 0.035f, 0.4f);
        f.Rig.Add("Wheel", "Bip001 R Hand", hub, hub + new Vector3(0, 0.1f, 0));
        var b = f.On("Wheel");
        for (var i = 0; i < 4; i++)
            using (b.Push(Matrix4x4.CreateRotationY(i * MathF.PI / 2) * Matrix4x4.CreateTranslation(hub)))
            {
                b.Color = (i & 1) == 0 ? Red : Cream;
                b.Grid(2, 2, static (u, v) => new(0.17f * (1 - u) * (1 - v * 0.2f), 0.035f * MathF.Sin(u * 3) * v, 0.12f * v * (1 - u) + 0.01f), 0.004f);
            }
        f.GrowHead(1.42f);
        f.Finish();
        var stand = new Posture().With((Hips, 0, -0.03f, 0), (Chest, -5, 0, 0), (Look, -14, 0, 0), (StepR, 0, 14, 0), (StepL, 0, -14, 0), (HandR, 0.1f, 0.1f, 0.3f), (BladeR, 0, 1, 0.4f), (ElbowR, 0.9f, -0.9f, 0), (HandL, -0.2f, -0.36f, -0.06f));
        return (f, [new("stand", 1.6f, (pose, t) =>
        {
            // Two quick hops, then a moment to look at the wheel.
            var hop = t < 0.5f ? MathF.Abs(Wave(t * 2)) : 0;
            stand.Plus((Air, 0, 0.12f * hop, 0), (Hips, 0, -0.03f * (1 - hop), 0), (Body, 0, 6 * Wave(t), 0), (HandR, 0, 0.03f * hop, 0), (HandL, -0.1f * hop, 0.16f * hop, 0), (StepR, 40 * hop, 0, 0), (StepL, 40 * hop, 0, 0), (Look, 0, 8 * Wave(t), 6 * Wave(t, 0.2f))).Apply(pose);
            pose.Turn("Wheel", 0, t * 1440, 0);
        }, 0) { IsLooped = true }, Stroll]);
    }
}
