using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>Changes how models and effects look: tints, surfaces, parts that show or hide, the order in which they are drawn.
/// A change to a material only shows on the model that was given, whoever else is made of it.</summary>
public static class EffectUitl
{
    // Names of an effect's parts begin with the kind of display that they are meant for.
    public const string UI_TICK = "UI", GUI_TICK = "GUI", FIGHT_TICK = "FIGHT";

    const int FirstOrder = 1000, LastOrder = 30000;

    sealed class Orders
    {
        public int Next = FirstOrder;
    }

    /// <summary>Where the next effect's parts go in the order of drawing.</summary>
    public static int nowSortingOrder
    {
        get => Lifetime.Stay.Own<Orders>().Next;
        set => Lifetime.Stay.Own<Orders>().Next = value;
    }

    // ---- materials

    /// <summary>Gives every renderer of a model materials of its own; those that shared one share its copy.</summary>
    public static void copyMaterial(Node? t, Dictionary<string, Material>? matDict = null)
    {
        matDict ??= [];
        foreach (var visual in Visuals(t))
        {
            if (visual.Material is not { } first) continue;
            if (!IsCopy(first)) visual.Materials = [.. visual.Materials.Select(Shared)];
            foreach (var material in visual.Materials) matDict.TryAdd(material.Name, material);
        }

        Material Shared(Material material) => matDict.TryGetValue(material.Name + Material.CopyMark, out var copy)
            ? copy : matDict[material.Name + Material.CopyMark] = material.Copy();
    }

    static bool IsCopy(Material material) => material.Name.EndsWith(Material.CopyMark, StringComparison.Ordinal);

    static Below<Visual> Visuals(Node? t, bool inactiveToo = false) => new(t.OrNone(), inactiveToo);

    /// <summary>Swaps the surfaces of a model, but for its light and smoke, and keeps the old ones in
    /// <paramref name="shaderDic"/>; without a surface those come back.</summary>
    /// <param name="start">Where the model's numbers begin in <paramref name="shaderDic"/>, in steps of ten.</param>
    /// <param name="callBack">Called with each material that changes.</param>
    public static void setShader(Node? t, Dictionary<int, Surface> shaderDic, Surface? shader, int start = 0, Action<Material>? callBack = null)
    {
        var next = start * 10;
        foreach (var visual in Visuals(t))
        {
            if (visual is Particles or Sweep) continue;
            for (var i = 0; i < visual.Materials.Length; i++)
            {
                var key = next++;
                if (shader == null)
                {
                    if (!shaderDic.Remove(key, out var own)) continue;
                    visual.OwnMaterials[i].Surface = own;
                }
                else
                {
                    if (visual.Materials[i].Surface.Name.Contains("particle", StringComparison.OrdinalIgnoreCase)) continue;
                    if (visual.Materials[i].Surface != shader) shaderDic.TryAdd(key, visual.Materials[i].Surface);
                    visual.OwnMaterials[i].Surface = shader;
                }
                callBack?.Invoke(visual.Materials[i]);
            }
        }
    }

    /// <summary>Gives the skin on this very node another surface.</summary>
    public static void setShader(Node? trans, string name)
    {
        if (trans.OrNone()?.Get<SkinnedRenderer>() is not { Material: { } material } skin || material.Surface.Name == name) return;
        if (Surface.Find(name) is { } surface) skin.OwnMaterials[0].Surface = surface;
    }

    /// <summary>Hands out the materials of a model, but for its light and smoke, to be changed.</summary>
    public static void setShaderParam(Node? t, Action<Material> callBack)
    {
        foreach (var visual in Visuals(t, inactiveToo: true))
            if (visual is not (Particles or Sweep))
                foreach (var material in visual.OwnMaterials) callBack(material);
    }

    /// <summary>Tints the meshes of a model. What glows and smokes on it hides while it is half transparent.</summary>
    public static void setColor(Node? t, Vector4 color, bool isAlpha)
    {
        if (!t.Exists()) return;
        foreach (var mesh in t.GetBelow<MeshRenderer>())
        {
            // Models that show their own colour go on sharing materials, which makes a crowd cheap to draw.
            if (mesh.Material is { } first && first.Color != color) mesh.OwnMaterials[0].Color = color;
            for (var i = 1; i < mesh.Materials.Length; i++)
                if (mesh.Materials[i].Color != color) mesh.OwnMaterials[i].Color = color;
        }
        foreach (var particles in t.GetBelow<Particles>(inactiveToo: true)) particles.Node.Active = !isAlpha;
    }

    // ---- order of drawing

    public static void resetAddDepth(Node? t, int addDepth)
    {
        if (!t.Exists()) return;
        foreach (var child in t.Children)
            foreach (var visual in Visuals(child, inactiveToo: true))
                if (visual.Material != null) visual.OwnMaterials[0].RenderQueue = addDepth;
    }

    public static void ResetRenderOrder(Node? obj, int order)
    {
        foreach (var visual in Visuals(obj, inactiveToo: true)) visual.SortingOrder = order;
    }

    /// <summary>Gives an effect a band of the order to itself, below those of all effects before it. Its parts keep their order.</summary>
    public static void SetParticleRenderOrder(Node? obj)
    {
        var visuals = Visuals(obj, inactiveToo: true).OrderByDescending(static visual => visual.SortingOrder).ToList();
        if (visuals.TrueForAll(static visual => visual.SortingOrder == 0)) return;
        var order = nowSortingOrder;
        foreach (var visual in visuals) visual.SortingOrder = -order++;
        nowSortingOrder += visuals.Count + 10;
        if (nowSortingOrder > LastOrder) nowSortingOrder = FirstOrder;
    }

    // ---- parts

    /// <summary>Shows the parts that are meant for a kind of display and hides those for others.</summary>
    /// <param name="uitype">1 the world, 2 a window's picture, 3 among widgets.</param>
    public static void showEffect(Node? t, int uitype)
    {
        if (!t.Exists()) return;
        foreach (var child in t.Children)
        {
            if (child.Name.StartsWith(UI_TICK, StringComparison.Ordinal)) child.Active = uitype == 3;
            else if (child.Name.StartsWith(GUI_TICK, StringComparison.Ordinal)) child.Active = uitype == 2;
            else if (child.Name.StartsWith(FIGHT_TICK, StringComparison.Ordinal)) child.Active = uitype == 1;
            showEffect(child, uitype);
        }
    }

    public static void showEffetByName(Node? obj, string name, bool isShow)
    {
        if (!obj.Exists()) return;
        foreach (var node in obj.Tree())
            if (node.Name == name) node.Active = isShow;
    }

    public static void showEffetByPath(Node? obj, string path, bool isShow)
    {
        if (obj.OrNone()?.Find(path) is { } part) part.Active = isShow;
    }

    // ---- sizes

    /// <summary>Trails don't grow with their node: this widens them.</summary>
    public static void ScaleTrailRenderers(Node? obj, float scaleFactor, bool hideCurveSize = false)
    {
        if (!obj.Exists()) return;
        foreach (var trail in obj.GetBelow<Trail>(inactiveToo: true))
        {
            trail.StartWidth *= scaleFactor;
            trail.EndWidth *= scaleFactor;
        }
    }

    public static void SetEffectScale(Node? obj, float scaleFactor, bool hideCurveSize = false) => ScaleTrailRenderers(obj, scaleFactor, hideCurveSize);

    /// <summary>How much larger than its units the interface around a node is shown; 1 in the world.</summary>
    public static float GetUIScale(Node? tran) => tran.OrNone()?.GetAbove<UIRoot>() is { } root ? 720f / root.Height : 1;

    // ---- cut where a panel is cut

    /// <summary>The corners of what a panel shows, in the world: left, bottom, right, top.</summary>
    public static Vector4 CalcClipArea(Panel panel) => UIEffect.AreaOf(panel);

    /// <summary>Only light and smoke can be cut.</summary>
    public static void SetEffectMask(Node? obj, Panel? panel)
    {
        if (panel is not { IsClipping: true }) return;
        var area = CalcClipArea(panel);
        foreach (var visual in Visuals(obj, inactiveToo: true))
            if (visual.Material is { } first && UIEffect.Clipped(first) is { } surface) UIEffect.Clip(visual.OwnMaterials[0], surface, area);
    }

    // ---- for the scripts

    public static Material? getMaterial(Visual render, Dictionary<string, Material>? matDict = null) => render.Material;
    public static Material[] getMaterials(Visual render, Dictionary<string, Material>? matDict = null) => render.Materials;
}
