using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanternway.Engine;

/// <summary>A corner of a mesh as the graphics card gets it.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct Vertex
{
    public Vector3 Position;

    /// <summary>x, y, z as signed bytes, 127 for 1.</summary>
    public uint Normal;
    public Vector2 Uv;

    /// <summary>Red, green, blue, alpha as bytes. Colours are square roots of linear light, which spends the bytes where
    /// the eye looks: in the shade.</summary>
    public uint Color;

    /// <summary>Numbers of four bones, and their shares that sum up to 255.</summary>
    public uint Joints, Weights;

    public const int Size = 36;

    public static uint PackNormal(Vector3 n)
    {
        n = Vector3.Clamp(n, -Vector3.One, Vector3.One) * 127;
        return (byte)(sbyte)n.X | (uint)(byte)(sbyte)n.Y << 8 | (uint)(byte)(sbyte)n.Z << 16;
    }

    /// <summary>A colour as the screen shows it, 0 to 1.</summary>
    public static uint PackColor(Vector4 c)
    {
        c = Vector4.Clamp(c, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | (uint)c.W << 24;
    }

    /// <summary>A colour of linear light, as model files hold it.</summary>
    public static uint PackLinear(Vector4 c) =>
        PackColor(new(MathF.Sqrt(MathF.Max(c.X, 0)), MathF.Sqrt(MathF.Max(c.Y, 0)), MathF.Sqrt(MathF.Max(c.Z, 0)), c.W));
}
