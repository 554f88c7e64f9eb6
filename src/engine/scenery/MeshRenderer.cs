using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Draws a mesh at its node.</summary>
public class MeshRenderer : Visual
{
    Bounds _bounds;
    Bounds _boundsOf;
    int _version = -1;
    bool _isMirrored;

    public Mesh? Mesh { get; set; }

    /// <summary>A house or a tree: it fades as a whole when it hides the camera's subject. In all else a small hole opens.</summary>
    public bool IsWhole { get; set; }

    /// <summary>How far it has faded, and when that was reckoned.</summary>
    internal float Shown { get; set; } = 1;
    internal long FadedInFrame { get; set; } = -1;

    internal override int PartCount => Mesh.Exists() ? Mesh.PartCount : 0;
    internal override Matrix4x4 Place => Node.World;

    internal override bool IsMirrored => _isMirrored;

    internal override Bounds WorldBounds
    {
        get
        {
            if (Mesh == null) return default;
            if (_version == Mover.Version && _boundsOf == Mesh.Bounds) return _bounds;
            _boundsOf = Mesh.Bounds;
            var place = Place;
            _bounds = Widen(Mesh.Bounds).Transform(place);
            _isMirrored = place.GetDeterminant() < 0;
            _version = Mover.Version;
            return _bounds;
        }
    }

    /// <summary>The node whose moves move the mesh.</summary>
    private protected virtual Node Mover => Node;
    private protected virtual Bounds Widen(Bounds bounds) => bounds;

    internal override void Draw(GL gl, int part) => Draw(gl, part, 1);

    private protected unsafe void Draw(GL gl, int part, int times)
    {
        Mesh!.Bind(gl);
        var (first, count) = Mesh.Part(part);
        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * (nint)4), (uint)times);
    }
}
