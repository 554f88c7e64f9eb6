using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Packer.Modelling;
using SkiaSharp;

namespace Lanternway.Content.Maps;

/// <summary>
/// A map as one picture, seen from the south without perspective, at the tilt that the game has for painted maps. Whoever lays
/// it on the ground and looks at it with that tilt sees the houses stand upright.
/// </summary>
sealed class Overview
{
    const int PixelsPerUnit = 20, Finer = 2;
    const float Tilt = 35 * MathF.PI / 180;

    readonly Vector3 _toSun, _sun, _sky, _ground;
    readonly Sheet _shade, _picture;
    readonly byte[] _colors;

    Overview(JsonNode environment)
    {
        var (sun, ambient) = (environment["sun"]!, environment["ambient"]!);
        var (rise, turn) = ((float)sun["euler"]![0]! * MathF.PI / 180, (float)sun["euler"]![1]! * MathF.PI / 180);
        _toSun = new(-MathF.Sin(turn) * MathF.Cos(rise), MathF.Sin(rise), -MathF.Cos(turn) * MathF.Cos(rise));
        _sun = Light(sun, "color");
        (_sky, _ground) = (Light(ambient, "sky"), Light(ambient, "ground"));

        const float Pixel = 1f / (PixelsPerUnit * Finer);
        var (sin, cos) = MathF.SinCos(Tilt);
        _picture = new((int)(MapPlan.Width / Pixel), (int)(MapPlan.Depth * sin / Pixel), Pixel, default, Vector3.UnitX, new(0, cos, sin));
        _colors = new byte[_picture.Width * _picture.Height * 4];

        // The map from the sun, as large as its longest side in any direction.
        const float Coarse = 0.12f;
        var across = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, -_toSun));
        var side = new Vector2(MapPlan.Width, MapPlan.Depth).Length();
        var up = Vector3.Cross(-_toSun, across);
        _shade = new((int)(side / Coarse), (int)(side / Coarse), Coarse, new Vector3(MapPlan.Width, 0, MapPlan.Depth) / 2 - (across + up) * (side / 2), across, up);
    }

    static Vector3 Light(JsonNode light, string color) => Tint.Linear(Convert.ToUInt32(((string)light[color]!)[1..], 16)) * (float)light["intensity"]!;

    public static byte[] Paint(Stage stage)
    {
        var overview = new Overview(stage.Environment);
        var parts = stage.Meshes.SelectMany(mesh => mesh.Parts.Select(part => (part.Material, mesh.Vertices, part.Corners))).ToArray();
        foreach (var (material, vertices, corners) in parts)
            if (IsSolid(material)) overview._shade.Fill(vertices, corners, static (_, _, _) => true);
        foreach (var (material, vertices, corners) in parts.OrderBy(part => part.Material == "halo" ? 2 : IsSolid(part.Material) ? 0 : 1))
            overview.Add(material, vertices, corners);
        return overview.ToJpeg();
    }

    /// <summary>Shreds of mist that drift over any map; they join at their edges.</summary>
    public static byte[] Mist()
    {
        const int Side = 512;
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var noise = SKShader.CreatePerlinNoiseFractalNoise(3f / Side, 4f / Side, 4, 5, new SKPointI(Side, Side));
        // The noise lies about the middle; only what rises far above it is seen.
        using var cover = SKColorFilter.CreateColorMatrix([0, 0, 0, 0, 0.84f, 0, 0, 0, 0, 0.84f, 0, 0, 0, 0, 0.92f, 1.9f, 1.9f, 0, 0, -2f]);
        using var paint = new SKPaint { Shader = noise, ColorFilter = cover };
        surface.Canvas.DrawPaint(paint);
        using var picture = surface.Snapshot();
        return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    static bool IsSolid(string material) => material is not ("water" or "halo" or "add");

    void Add(string material, ModelVertex[] vertices, int[] corners)
    {
        // A halo's corners share one place, and lie around it in the picture.
        if (material == "halo")
            vertices = Array.ConvertAll(vertices, vertex => vertex with { Position = vertex.Position + _picture.Across * vertex.Uv.X + _picture.Up * vertex.Uv.Y });
        var isLit = material != "halo" && !material.StartsWith("glow", StringComparison.Ordinal);
        _picture.Fill(vertices, corners, (pixel, triangle, shares) =>
        {
            ref var a = ref vertices[corners[triangle]];
            ref var b = ref vertices[corners[triangle + 1]];
            ref var c = ref vertices[corners[triangle + 2]];
            var color = a.Color * shares.X + b.Color * shares.Y + c.Color * shares.Z;
            var light = color.AsVector3();
            if (isLit)
            {
                var normal = a.Normal * shares.X + b.Normal * shares.Y + c.Normal * shares.Z;
                var front = Vector3.Dot(normal, _toSun) * 0.9f + 0.1f;
                var at = a.Position * shares.X + b.Position * shares.Y + c.Position * shares.Z;
                var sun = front <= 0 || _shade.Covers(at + (normal + _toSun) * 0.15f) ? 0 : front;
                light *= _sun * sun + Vector3.Lerp(_ground, _sky, normal.Y / 2 + 0.5f) * 1.35f;
            }
            Blend(pixel, light, material == "halo" ? 0 : color.W, isLit);
            return IsSolid(material);
        });
    }

    /// <summary>Puts light over a pixel as the screen shows it; a cover of 0 adds.</summary>
    void Blend(int pixel, Vector3 light, float cover, bool isLit)
    {
        var shown = isLit ? light / (light + new Vector3(0.27f)) * 1.14f : Vector3.SquareRoot(light);
        for (var i = 0; i < 3; i++)
        {
            ref var part = ref _colors[pixel * 4 + i];
            part = (byte)Math.Clamp(shown[i] * 255 * (cover == 0 ? 1 : cover) + part * (1 - cover), 0, 255);
        }
    }

    unsafe byte[] ToJpeg()
    {
        for (var i = 3; i < _colors.Length; i += 4) _colors[i] = 255;
        fixed (byte* pixels = _colors)
        {
            using var fine = SKImage.FromPixels(new SKImageInfo(_picture.Width, _picture.Height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)pixels);
            using var surface = SKSurface.Create(new SKImageInfo(_picture.Width / Finer, _picture.Height / Finer));
            surface.Canvas.DrawImage(fine, SKRect.Create(_picture.Width / Finer, _picture.Height / Finer), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            using var picture = surface.Snapshot();
            return picture.Encode(SKEncodedImageFormat.Jpeg, 82).ToArray();
        }
    }

    /// <summary>Called for a pixel that nothing nearer covers, with the triangle's first corner and the corners' shares; true to cover it.</summary>
    delegate bool Painter(int pixel, int triangle, Vector3 shares);

    /// <summary>A view without perspective that knows how near each pixel is.</summary>
    /// <param name="Corner">What the lower left pixel shows.</param>
    sealed record Sheet(int Width, int Height, float Pixel, Vector3 Corner, Vector3 Across, Vector3 Up)
    {
        readonly Vector3 _ahead = Vector3.Cross(Across, Up);
        readonly float[] _depths = [.. Enumerable.Repeat(float.MaxValue, Width * Height)];

        /// <summary>In pixels from the upper left, and ahead.</summary>
        Vector3 Place(Vector3 at)
        {
            at -= Corner;
            return new(Vector3.Dot(at, Across) / Pixel, Height - Vector3.Dot(at, Up) / Pixel, Vector3.Dot(at, _ahead));
        }

        /// <summary>Whether something lies in front of a point.</summary>
        public bool Covers(Vector3 at)
        {
            var place = Place(at);
            var (x, y) = ((int)place.X, (int)place.Y);
            return (uint)x < (uint)Width && (uint)y < (uint)Height && _depths[y * Width + x] < place.Z;
        }

        public void Fill(ModelVertex[] vertices, int[] corners, Painter painter)
        {
            var places = Array.ConvertAll(vertices, vertex => Place(vertex.Position));
            for (var i = 0; i < corners.Length; i += 3) Fill(places[corners[i]], places[corners[i + 1]], places[corners[i + 2]], i, painter);
        }

        void Fill(Vector3 a, Vector3 b, Vector3 c, int triangle, Painter painter)
        {
            var area = Cross(a, b, c.X, c.Y);
            if (area == 0) return;
            var (low, high) = (Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
            for (var y = Math.Max(0, (int)low.Y); y <= Math.Min(Height - 1, (int)high.Y); y++)
                for (var x = Math.Max(0, (int)low.X); x <= Math.Min(Width - 1, (int)high.X); x++)
                {
                    var shares = new Vector3(Cross(b, c, x + 0.5f, y + 0.5f), Cross(c, a, x + 0.5f, y + 0.5f), Cross(a, b, x + 0.5f, y + 0.5f)) / area;
                    if (shares.X < 0 || shares.Y < 0 || shares.Z < 0) continue;
                    ref var depth = ref _depths[y * Width + x];
                    var here = a.Z * shares.X + b.Z * shares.Y + c.Z * shares.Z;
                    if (here < depth && painter(y * Width + x, triangle, shares)) depth = here;
                }
        }

        static float Cross(Vector3 a, Vector3 b, float x, float y) => (b.X - a.X) * (y - a.Y) - (b.Y - a.Y) * (x - a.X);
    }
}
