using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Something of the world that is drawn with materials: meshes, particles, trails.</summary>
public abstract class Visual : Component
{
    internal static readonly List<Visual> All = [];

    int _place;
    Material[] _materials = [];

    /// <summary>One for each part of the mesh; the last one serves for all that follow. The materials may be shared with
    /// other renderers: a change shows on all of them. The list itself is this renderer's own.</summary>
    public Material[] Materials { get => _materials; set => _materials = [.. value]; }

    /// <summary>The first material.</summary>
    [NotCopied]
    public Material? Material
    {
        get => _materials.Length > 0 ? _materials[0] : null;
        set => _materials = value == null ? [] : [value];
    }

    /// <summary>The same, but copies take the place of those that other renderers may share.</summary>
    public Material[] OwnMaterials
    {
        get
        {
            for (var i = 0; i < _materials.Length; i++)
                if (!_materials[i].IsCopy) _materials[i] = _materials[i].Copy();
            return _materials;
        }
    }

    /// <summary>Clear things of a higher order are drawn later, whatever their distance.</summary>
    public int SortingOrder { get; set; }
    public bool CastsShadow { get; set; } = true;

    /// <summary>How much is seen of what is drawn without light: glows, particles, bands. Its materials stay as they are.</summary>
    public float Opacity { get; set; } = 1;

    /// <summary>The height of the ground that must not cut into bands and particles.</summary>
    public float Floor { get; set; } = float.MinValue;

    /// <summary>Counts the frames; for whoever spares work on what nobody sees.</summary>
    internal long SeenInFrame { get; set; } = -1;

    internal virtual Traits Traits => Traits.None;
    internal virtual int PartCount => 1;
    internal abstract Bounds WorldBounds { get; }
    internal virtual Matrix4x4 Place => Matrix4x4.Identity;

    /// <summary>Turned inside out by a scale below 0: its triangles go round the other way.</summary>
    internal virtual bool IsMirrored => false;

    /// <summary>Called once for each camera that sees it, before anything is drawn.</summary>
    internal virtual void Prepare(Camera camera) { }
    internal abstract void Draw(GL gl, int part);

    protected internal override void OnEnabled()
    {
        _place = All.Count;
        All.Add(this);
    }

    protected internal override void OnDisabled()
    {
        var last = All[^1];
        All[_place] = last;
        last._place = _place;
        All.RemoveAt(All.Count - 1);
    }
}
