using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Light, sky and fog of a scene. Colours are sRGB, 0 to 1.</summary>
public sealed class Environment3D
{
    public Vector3 SunEuler { get; set; } = new(32, 70, 0);
    public Vector3 SunColor { get; set; } = new(1, 0.886f, 0.722f);
    public float SunIntensity { get; set; } = 1.6f;
    public bool HasShadows { get; set; } = true;

    public Vector3 SkyLight { get; set; } = new(0.498f, 0.639f, 0.722f);
    public Vector3 GroundLight { get; set; } = new(0.541f, 0.435f, 0.322f);
    public float AmbientIntensity { get; set; } = 0.8f;

    public Vector3 SkyTop { get; set; } = new(0.184f, 0.365f, 0.486f);
    public Vector3 SkyHorizon { get; set; } = new(0.949f, 0.788f, 0.627f);

    public bool HasFog { get; set; } = true;
    public Vector3 FogColor { get; set; } = new(0.851f, 0.725f, 0.608f);

    /// <summary>Units from the camera at which the fog begins and at which it hides everything.</summary>
    public float FogStart { get; set; } = 10;
    public float FogEnd { get; set; } = 50;
}
