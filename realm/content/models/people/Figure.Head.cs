using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>Faces and hair.</summary>
sealed partial class Figure
{
    public const float Chin = 1.475f, HeadHeight = 0.325f;

    static Ring HeadRing(float v, float wide, float front, float back) =>
        new(0, Chin + v * HeadHeight, (front - back) / 2, wide, (front + back) / 2);

    /// <summary>The skull as a place for eyes and hair. It changes with the face, so a head comes before its hair.</summary>
    public Shell Skull { get; private set; } = Slim;

    static readonly Ring[] Brow = [HeadRing(0.42f, 0.119f, 0.113f, 0.118f), HeadRing(0.58f, 0.124f, 0.116f, 0.129f), HeadRing(0.74f, 0.118f, 0.109f, 0.126f),
        HeadRing(0.87f, 0.093f, 0.085f, 0.102f), HeadRing(0.96f, 0.053f, 0.05f, 0.06f), HeadRing(1, 0.012f, 0.012f, 0.016f)];

    // A small chin and full cheeks; a broad chin and a jaw that goes straight up.
    static readonly Shell Slim = new([HeadRing(0, 0.026f, 0.082f, -0.02f), HeadRing(0.05f, 0.05f, 0.098f, 0), HeadRing(0.15f, 0.08f, 0.109f, 0.05f),
        HeadRing(0.28f, 0.106f, 0.113f, 0.092f), .. Brow]),
        Square = new([HeadRing(-0.03f, 0.044f, 0.088f, -0.02f), HeadRing(0.03f, 0.072f, 0.107f, 0), HeadRing(0.14f, 0.1f, 0.114f, 0.05f),
            HeadRing(0.28f, 0.114f, 0.113f, 0.092f), .. Brow]);

    static float Up(float v) => Chin + v * HeadHeight;

    public void Head(Face face)
    {
        Skull = face.IsMan ? Square : Slim;
        var b = On("Bip001 Head");
        b.Color = face.Skin;
        var mark = b.Mark;
        // The crown is under the hair.
        b.Loft(Of(18), [.. Skull.Rings[..^3], HeadRing(0.84f, 0.085f, 0.078f, 0.095f), HeadRing(0.9f, 0.03f, 0.03f, 0.03f)]);
        var (warm, cheek) = (Tint.Mix(face.Skin, 0xE0705A, face.IsMan ? 0.22f : 0.45f), new Vector3(0.072f, Up(0.25f), 0.08f));
        b.Blend(mark, warm, p => 0.75f - 11 * Vector3.Distance(p with { X = MathF.Abs(p.X) }, cheek));
        BothSides(() => b.Ball(Skull.At(92, Up(0.37f), 0.004f), new Vector3(0.012f, 0.03f, 0.02f), Of(5), 3));
        // A nose is only its light edge at this distance.
        b.Color = Tint.Lighter(face.Skin, 0.08f);
        var nose = face.IsMan ? 1.45f : 1;
        b.Loft(5, [new(0, Up(0.232f), 0.108f, 0.012f * nose, 0.008f * nose), new(0, Up(0.262f), 0.111f, 0.0125f * nose, 0.0125f * nose),
            new(0, Up(0.34f), 0.108f, 0.008f * nose, 0.007f * nose)]);

        var smooth = b.Smooth;
        BothSides(() => Eye(b, face));
        b.Color = 0xFFFFFF;
        // Both lights come from one side, or the eyes would squint. A glow of their own would cost each person a second drawing.
        foreach (var angle in (ReadOnlySpan<float>)[-24, 29])
            Skull.Patch(b, angle, Up(0.405f) + 0.0125f * face.Eyes, 0.0085f, Shell.Oval(0.0052f, 0.0066f * face.Eyes, 6));
        b.Color = Tint.Mix(face.Skin, face.IsMan ? 0x7A3A30u : 0xA8433Au, 0.7f);
        if (face.IsMan) Skull.Patch(b, 0, Up(0.125f), 0.004f, new(-0.027f, 0.001f), new(0, 0.003f), new(0.027f, 0.002f), new(0.02f, -0.0025f),
            new(-0.02f, -0.003f));
        else Skull.Patch(b, 0, Up(0.135f), 0.004f, new(-0.02f, 0.003f), new(-0.007f, 0.0042f), new(0, 0.0025f), new(0.007f, 0.0042f), new(0.02f, 0.003f),
            new(0.009f, -0.0055f), new(-0.009f, -0.0055f));
        b.Smooth = smooth;
        b.Color = Tint.Darker(face.Skin, 0.12f);
        var neck = face.IsMan ? 1.22f : 1;
        On("Bip001 Neck", "Bip001 Head").Loft(Of(9), [new(0, 1.36f, -0.015f, 0.055f * neck, 0.052f), new(0, 1.42f, -0.012f, 0.043f * neck, 0.043f * neck),
            new(0, 1.53f, 0.008f, 0.043f * neck, 0.045f)]);
    }

    /// <summary>The right eye with its lashes and brow.</summary>
    void Eye(MeshBuilder b, Face face)
    {
        const float Angle = 28;
        var (y, wide, open) = (Up(0.405f), face.IsMan ? 0.86f : 1, face.Eyes);
        void Draw(uint color, float angle, float at, float lift, float high, params ReadOnlySpan<Vector2> outline)
        {
            Span<Vector2> way = [.. outline];
            foreach (ref var corner in way) corner *= new Vector2(wide, high);
            b.Color = color;
            Skull.Patch(b, angle, at, lift, way);
        }
        Draw(0xFFF8EC, Angle, y, 0.0035f, open, new(-0.029f, 0.001f), new(-0.019f, 0.024f), new(0.003f, 0.031f), new(0.024f, 0.022f), new(0.031f, 0.003f),
            new(0.017f, -0.023f), new(-0.012f, -0.025f));
        Draw(face.Iris, Angle - 0.5f, y, 0.0055f, open, Shell.Oval(0.0195f, 0.0265f, 9, new(0, 0.001f)));
        Draw(Tint.Darker(face.Iris, 0.75f), Angle - 0.5f, y, 0.0068f, open, Shell.Oval(0.0125f, 0.0165f, 7, new(0, 0.0075f)));
        var dark = Tint.Darker(face.Hair, 0.35f);
        if (face.IsMan)
        {
            Draw(dark, Angle, y + 0.021f * open, 0.0078f, 1, new(-0.034f, -0.008f), new(-0.02f, 0.006f), new(0.003f, 0.011f), new(0.027f, 0.006f),
                new(0.036f, -0.006f),
                new(0.002f, 0.004f));
            // Low and straight, thickest near the nose.
            Draw(dark, Angle, Up(0.525f) + face.Brows, 0.0062f, 1, new(-0.036f, -0.009f), new(-0.035f, 0.0055f), new(0.006f, 0.0135f), new(0.043f, 0.006f),
                new(0.006f, 0.0015f));
            return;
        }
        Draw(dark, Angle, y + 0.021f * open, 0.0078f, 1, new(-0.034f, -0.013f), new(-0.02f, 0.008f), new(0.003f, 0.0165f), new(0.025f, 0.009f),
            new(0.042f, -0.001f),
            new(0.031f, -0.011f), new(0.002f, 0.006f), new(-0.019f, -0.002f));
        Draw(dark, Angle, Up(0.55f) + face.Brows, 0.005f, 1, new(-0.027f, -0.005f), new(-0.024f, 0.003f), new(0.006f, 0.0095f), new(0.034f, 0.0005f),
            new(0.006f, 0.002f));
    }

    /// <summary>Hair that lies on the head from the hairline up, in broad strands.</summary>
    /// <param name="line">The hairline's height, 0 chin to 1 crown, for an angle from 0 (front) to 180.</param>
    public void Cap(uint hair, float thick, Func<float, float> line)
    {
        var b = On("Bip001 Head");
        var strands = _isFine ? 13 : 9;
        b.Grid(strands * 2, _isFine ? 5 : 4, (u, v) =>
        {
            var angle = 180 - u * 360;
            var low = line(MathF.Abs(angle));
            var height = low + (1 - low) * MathF.Pow(v, 0.85f);
            var strand = 0.0035f * MathF.Cos(u * MathF.Tau * strands) * (1 - v);
            if (v == 1) return new(0, Up(1) + thick * 0.95f, -0.004f);
            var lift = v == 0 ? -0.004f : thick + strand;
            return Skull.At(angle, Up(MathF.Min(height, 0.995f)), lift) + new Vector3(0, thick * 0.95f * v * v, 0);
        }, color: (u, v) => Tint.Mix(Tint.Darker(hair, 0.2f), Tint.Lighter(hair, 0.16f), (v > 0.4f && v < 0.8f ? 0.85f : 0.35f) + 0.15f
            * MathF.Cos(u * MathF.Tau * strands)));
    }

    /// <summary>Makes the head larger with all that sits on it, as a child's is. Nothing else reaches so high at rest.</summary>
    public void GrowHead(float by) => Mesh.Move(0, p => p.Y < Chin - 0.02f ? p : new Vector3(0, Chin - 0.02f, 0) + (p - new Vector3(0, Chin - 0.02f, 0)) * by);

    /// <summary>One lock of hair: thick in its middle, pointed at its end.</summary>
    public void Lock(uint hair, float wide, float deep, params Vector3[] way)
    {
        var steps = Of(4);
        var rings = new Ring[steps + 1];
        for (var i = 0; i <= steps; i++)
        {
            var t = i / (float)steps;
            var full = MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(t, 2.2f))) * (0.7f + 0.3f * MathF.Sin(t * MathF.PI)) + 0.02f;
            rings[i] = new(MeshBuilder.Curve(way, t), wide * full, deep * full, Tint.Mix(Tint.Lighter(hair, 0.1f), Tint.Darker(hair, 0.12f), t));
        }
        Mesh.Loft(Of(5), rings, open: true);
    }
}
