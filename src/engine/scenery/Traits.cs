namespace Lanternway.Engine;

/// <summary>What the shader of a surface does. Each set of traits is a program of its own.</summary>
[Flags]
enum Traits
{
    None = 0,
    /// <summary>Sun, sky, lanterns and shadows; without it a surface shows its plain colour.</summary>
    Lit = 1,
    Rim = 2,
    Wind = 4,
    Water = 8,
    Gray = 16,
    Ghost = 32,
    Clipped = 64,
    /// <summary>The picture tells heat: hot is white, cool the material's rest colour, and what is cold is gone.</summary>
    Burn = 128,
    /// <summary>Discs that turn to the camera around their middles; the texture's place says how far a corner lies off.</summary>
    Halo = 256,
    // The rest comes with the mesh and the material rather than the surface.
    Textured = 512,
    Skinned = 1024,
    /// <summary>Lets the camera's subject be seen through it.</summary>
    Opened = 2048,
}
