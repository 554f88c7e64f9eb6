using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lanternway.Engine;

/// <summary>What all programs of the world share while one camera draws. The order is the shaders' block "Frame".</summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameData
{
    public const int MostLights = 32;

    public Matrix4x4 ViewProjection;
    public Matrix4x4 Shadow;
    /// <summary>Place of the camera; w: seconds.</summary>
    public Vector4 Eye;
    /// <summary>Toward the sun; w: 1 with shadows.</summary>
    public Vector4 Sun;
    public Vector4 SunColor, SkyLight, GroundLight;
    /// <summary>As the screen shows it; w: 1 with fog.</summary>
    public Vector4 Fog;
    /// <summary>Where fog begins, 1 / its length, size of a shadow's pixel, 1 for soft shadows.</summary>
    public Vector4 Ranges;
    public Vector4 SkyTop, SkyHorizon;
    /// <summary>What must be seen, and how far around it everything opens.</summary>
    public Vector4 Subject;
    public LightList LightPlaces, LightColors;

    [InlineArray(MostLights)]
    public struct LightList { Vector4 _first; }
}
