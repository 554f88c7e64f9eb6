using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>A program for the graphics card, compiled when first used.</summary>
sealed class Shader(string name, string vertex, string fragment)
{
    const string Head = "#version 330 core\n";

    /// <summary>Blocks of uniforms that many programs share, by the number of their binding.</summary>
    static readonly string[] Blocks = ["Frame", "Bones"];

    readonly Dictionary<string, int> _places = [];
    uint _id;
    int _generation;

    public void Use()
    {
        if (_id == 0 || _generation != Gpu.Generation) Build();
        Gpu.Gl.UseProgram(_id);
    }

    void Build()
    {
        var gl = Gpu.Gl;
        _generation = Gpu.Generation;
        _places.Clear();
        _id = gl.CreateProgram();
        var parts = new[] { Compile(gl, ShaderType.VertexShader, vertex), Compile(gl, ShaderType.FragmentShader, fragment) };
        foreach (var part in parts) gl.AttachShader(_id, part);
        gl.LinkProgram(_id);
        if (gl.GetProgram(_id, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidOperationException($"shader {name}: {gl.GetProgramInfoLog(_id)}");
        foreach (var part in parts) gl.DeleteShader(part);
        for (var i = 0u; i < Blocks.Length; i++)
            if (gl.GetUniformBlockIndex(_id, Blocks[i]) is var block and not uint.MaxValue) gl.UniformBlockBinding(_id, block, i);
    }

    uint Compile(GL gl, ShaderType type, string source)
    {
        var id = gl.CreateShader(type);
        gl.ShaderSource(id, Head + source);
        gl.CompileShader(id);
        if (gl.GetShader(id, ShaderParameterName.CompileStatus) == 0) throw new InvalidOperationException($"shader {name}, {type}: {gl.GetShaderInfoLog(id)}");
        return id;
    }

    /// <summary>Where a uniform is; -1, which setting ignores, when the program has no use for it.</summary>
    public int Place(string uniform)
    {
        if (_places.TryGetValue(uniform, out var place)) return place;
        return _places[uniform] = Gpu.Gl.GetUniformLocation(_id, uniform);
    }

    // The program must be in use.
    public void Set(string uniform, int value) => Gpu.Gl.Uniform1(Place(uniform), value);
    public void Set(string uniform, float value) => Gpu.Gl.Uniform1(Place(uniform), value);
    public void Set(string uniform, Vector2 value) => Gpu.Gl.Uniform2(Place(uniform), value);
    public void Set(string uniform, Vector3 value) => Gpu.Gl.Uniform3(Place(uniform), value);
    public void Set(string uniform, Vector4 value) => Gpu.Gl.Uniform4(Place(uniform), value);

    /// <summary>Row-vector matrices, as the engine keeps them, arrive as the column-vector ones that shaders expect.</summary>
    public unsafe void Set(string uniform, in Matrix4x4 value)
    {
        fixed (Matrix4x4* p = &value) Gpu.Gl.UniformMatrix4(Place(uniform), 1, false, (float*)p);
    }

    public unsafe void Set(string uniform, ReadOnlySpan<Matrix4x4> values)
    {
        fixed (Matrix4x4* p = values) Gpu.Gl.UniformMatrix4(Place(uniform), (uint)values.Length, false, (float*)p);
    }
}
