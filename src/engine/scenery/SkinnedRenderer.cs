using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Draws a mesh that bends with bones. Bones are plain nodes, so other things can hang on them.</summary>
public sealed class SkinnedRenderer : MeshRenderer
{
    /// <summary>More bones than this in one skin are drawn where the last one is.</summary>
    public const int MostBones = 128;

    public List<Node> Bones { get; set; } = [];

    /// <summary>From the mesh's space to each bone's, as it was when the mesh was bound to them.</summary>
    public Matrix4x4[] Binds { get; set; } = [];

    /// <summary>Where its bones lie in the buffer that all skins share, and how much they take there, in rows of four numbers.</summary>
    internal int PaletteStart { get; set; }
    internal int PaletteRows { get; set; }

    /// <summary>The camera for which they were written.</summary>
    internal long PalettePass { get; set; }

    /// <summary>Whether one call can draw it together with the skin before it.</summary>
    internal bool Follows(SkinnedRenderer other) =>
        Mesh == other.Mesh && PaletteStart == other.PaletteStart + other.PaletteRows && PaletteRows == other.PaletteRows && Opacity == other.Opacity &&
        IsMirrored == other.IsMirrored && Materials.AsSpan().SequenceEqual(other.Materials);

    internal override Traits Traits => Traits.Skinned;

    // Bones alone place a skin; where its own node is doesn't count.
    internal override Matrix4x4 Place => Bones.Count == 0 ? Node.World : Binds[0] * Bones[0].World;
    private protected override Node Mover => Bones.Count == 0 ? Node : Bones[0];

    // A raised arm or a lunge leaves the box that the mesh fills at rest.
    private protected override Bounds Widen(Bounds bounds) =>
        bounds with { Half = bounds.Half + new Vector3(MathF.Max(bounds.Half.X, MathF.Max(bounds.Half.Y, bounds.Half.Z)) * 0.5f) };

    /// <summary>Draws it and those that follow it.</summary>
    internal void DrawMany(GL gl, int part, int times) => Draw(gl, part, times);

    /// <summary>Writes three rows for each bone: from the mesh's rest to the world.</summary>
    internal void WritePalette(Span<Vector4> rows)
    {
        for (var i = 0; i < Math.Min(Bones.Count, MostBones); i++)
        {
            var m = Binds[i] * Bones[i].World;
            rows[i * 3] = new(m.M11, m.M21, m.M31, m.M41);
            rows[i * 3 + 1] = new(m.M12, m.M22, m.M32, m.M42);
            rows[i * 3 + 2] = new(m.M13, m.M23, m.M33, m.M43);
        }
    }
}
