namespace Lanternway.Packer.Modelling;

/// <summary>A finished mesh: triangles of one material each, corner by corner.</summary>
public sealed record ModelMesh(string Name, ModelVertex[] Vertices, IReadOnlyList<(string Material, int[] Corners)> Parts)
{
    public int Triangles => Parts.Sum(part => part.Corners.Length) / 3;
}
