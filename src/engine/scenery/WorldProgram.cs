/*
 * Keeps one shader program for each set of traits it is asked for, with separate stores for
 * drawing and for shadows. WorldPass gets one from For or ForShadow, calls Use, and only then the
 * setters, which write to whatever program is in use. Use looks up the uniforms' places again
 * whenever Gpu.Generation has changed. Expect and BuildNext do this work ahead of time, through a
 * queue that other threads may fill.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Text;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>One of the world's programs with the places of what changes from draw to draw.</summary>
sealed class WorldProgram
{
    /// <summary>
    /// Only added blending changes the program's text, so all other blendings share one entry.
    /// Unlike the queue below, these dictionaries have no locking: For and ForShadow belong on the
    /// drawing thread.
    /// </summary>
    static readonly Dictionary<(Traits, bool IsAdded), WorldProgram> Drawing = [];
    static readonly Dictionary<Traits, WorldProgram> Casting = [];
    static readonly ConcurrentQueue<(Traits Traits, Blending Blending)> Expected = new();

    readonly Shader _shader;
    int _model, _color, _rim, _clip, _lights, _lightCount, _opacity, _stride;
    int _generation;
    /// <summary>
    /// What was last sent. A program keeps its uniforms while others are in use, so equal values
    /// need not be sent again.
    /// </summary>
    ulong _lightsSet;
    int _countSet;
    float _opacitySet;

    WorldProgram(string name, string vertex, string fragment) => _shader = new(name, vertex, fragment);

    public static WorldProgram For(Traits traits, bool isAdded)
    {
        if (Drawing.TryGetValue((traits, isAdded), out var known)) return known;
        // The defines lead both shader texts: Lit with Rim yields LIT, RIM and ROWS.
        var head = Head(traits) + (isAdded ? "#define ADDED\n" : "") + (Gpu.IsSoftware ? "#define CORNERLIGHTS\n" : "");
        return Drawing[(traits, isAdded)] = new("world " + traits, head + WorldShaders.Vertex, head + WorldShaders.Fragment);
    }

    /// <summary>Tells of a material that will be drawn soon, so that its program is there by then. Any thread may call.</summary>
    public static void Expect(Material material, Traits traits)
    {
        // Has to add up to the same key that WorldPass asks for when it draws, or the program made
        // ready is not the one used.
        if (material.Texture != null) traits |= Traits.Textured;
        Expected.Enqueue((material.Surface.Traits | traits, material.Blending));
    }

    /// <summary>Builds one of the programs that are expected: several at once would hold up a picture.</summary>
    public static void BuildNext()
    {
        // Programs that are there already cost little and are passed over; the first entry that
        // builds something ends the call.
        while (Expected.TryDequeue(out var next))
        {
            var isNew = For(next.Traits, next.Blending == Blending.Add).Build();
            // Only unblended materials cast shadows in WorldPass. With |= the right side runs even
            // when isNew is true, so one call may build two programs.
            if (next.Blending == Blending.None) isNew |= ForShadow(next.Traits).Build();
            if (isNew) return;
        }
    }

    /// <summary>False when it was there already.</summary>
    bool Build()
    {
        if (_generation == Gpu.Generation) return false;
        Use();
        return true;
    }

    /// <summary>The program that draws shadows.</summary>
    public static WorldProgram ForShadow(Traits traits)
    {
        // Other traits are dropped from the key, so lit and glow share one shadow program, and so
        // do all their skinned kinds.
        traits &= Traits.Skinned | Traits.Wind;
        if (Casting.TryGetValue(traits, out var known)) return known;
        return Casting[traits] = new("shadow " + traits, Head(traits) + WorldShaders.Depth, "void main() { }");
    }

    static string Head(Traits traits)
    {
        var head = new StringBuilder();
        foreach (var trait in Enum.GetValues<Traits>())
            if (trait != Traits.None && (traits & trait) != 0) head.Append($"#define {trait.ToString().ToUpperInvariant()}\n");
        return head.Append($"#define ROWS {Gpu.BlockRows}\n").ToString();
    }

    public void Use()
    {
        _shader.Use();
        // The shader must be in use before this point, since the lines below set uniforms on it.
        if (_generation == Gpu.Generation) return;
        _generation = Gpu.Generation;
        _shader.Set("picture", 0);
        // Texture units, not textures: WorldPass binds a material's picture to unit 0.
        _shader.Set("shadows", 1);
        (_model, _color, _rim, _clip) = (_shader.Place("model"), _shader.Place("color"), _shader.Place("rim"), _shader.Place("clip"));
        (_lights, _lightCount) = (_shader.Place("lights"), _shader.Place("lightCount"));
        (_opacity, _stride) = (_shader.Place("opacity"), _shader.Place("stride"));
        (_countSet, _opacitySet) = (-1, -1);
    }

    public unsafe void SetModel(GL gl, in Matrix4x4 model)
    {
        // Sent untransposed: the rows of a Matrix4x4 become the columns that GLSL expects for
        // matrix times vector.
        fixed (Matrix4x4* p = &model) gl.UniformMatrix4(_model, 1, false, (float*)p);
    }

    /// <summary>How far apart the bones of two skins lie.</summary>
    public void SetStride(GL gl, int rows) => gl.Uniform1(_stride, rows);

    public void SetMaterial(GL gl, Material material)
    {
        gl.Uniform4(_color, material.Tint);
        // A place below 0 means the program has no such uniform, which spares the material's
        // lookup.
        if (_rim >= 0) gl.Uniform4(_rim, material.Get("_RimColor", new(0.95f, 0.85f, 0.7f, 0.35f)));
        if (_clip >= 0) gl.Uniform4(_clip, material.Get("_ClipRange", new(float.MinValue, float.MinValue, float.MaxValue, float.MaxValue)));
    }

    public void SetOpacity(GL gl, float opacity)
    {
        if (_opacity < 0 || _opacitySet == opacity) return;
        gl.Uniform1(_opacity, _opacitySet = opacity);
    }

    /// <summary>Numbers of up to eight lights, a byte each.</summary>
    public void SetLights(GL gl, ulong lights, int count)
    {
        if (_lightCount < 0 || (_countSet == count && _lightsSet == lights)) return;
        (_lightsSet, _countSet) = (lights, count);
        // The low half carries the first four numbers: 0x0807060504030201 is sent as 0x04030201
        // and 0x08070605.
        gl.Uniform2(_lights, (uint)lights, (uint)(lights >> 32));
        gl.Uniform1(_lightCount, count);
    }
}
