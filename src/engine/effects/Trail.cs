/*
 * Remembers where its node has been and turns those places into a strip of quads. Once a frame
 * OnLateFrame drops expired points, extends or moves the newest and refits the bounds. Prepare
 * then writes the strip into the buffer shared through Quads, facing the given camera. Draw relies
 * on the range that Prepare left in _start and _quads, so Prepare has to come first.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>A ribbon along the way that its node has come, turned toward the viewer.</summary>
public sealed class Trail : Visual
{
    const float Spacing = 0.05f;
    const int MostPoints = 128;

    // The newest point comes last and follows the node.
    readonly List<(Vector3 Place, float Born)> _points = [];
    float _time;
    int _start, _quads;
    Bounds _bounds;

    /// <summary>Seconds until a piece is gone.</summary>
    public float Time { get; set; } = 0.3f;
    public float StartWidth { get; set; } = 0.3f;
    public float EndWidth { get; set; }
    public Gradient Colors { get; set; } = Gradient.White;

    public Trail()
    {
        CastsShadow = false;
        Material = new("trail", Surface.Find("Mobile/Particles/Alpha Blended")!) { Texture = SoftTextures.Band };
    }

    internal override int PartCount => _points.Count > 1 ? 1 : 0;
    internal override Bounds WorldBounds => _bounds;

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        // Otherwise the ribbon would stretch from where the node was switched off to where it
        // reappears.
        _points.Clear();
    }

    protected internal override void OnLateFrame()
    {
        _time += Clock.Delta;
        var place = Node.Position;
        var gone = 0;
        while (gone < _points.Count && _time - _points[gone].Born > Time) gone++;
        if (gone > 0) _points.RemoveRange(0, gone);
        // Measured from the second newest point, because the newest moves along: steps shorter
        // than Spacing would otherwise never add up to a new point.
        if (_points.Count < 2 || Vector3.DistanceSquared(_points[^2].Place, place) > Spacing * Spacing) _points.Add((place, _time));
        else _points[^1] = (place, _time);
        // One is enough, since a frame adds at most one point.
        if (_points.Count > MostPoints) _points.RemoveAt(0);
        var (min, max) = (place, place);
        foreach (var (at, _) in _points) (min, max) = (Vector3.Min(min, at), Vector3.Max(max, at));
        var margin = new Vector3(MathF.Max(StartWidth, EndWidth));
        _bounds = Bounds.Between(min - margin, max + margin);
    }

    internal override void Prepare(Camera camera)
    {
        _quads = _points.Count - 1;
        var corners = Quads.Take(_quads, out _start);
        Vertex left = default, right = default;
        for (var i = 0; i <= _quads; i++)
        {
            var (place, born) = _points[i];
            // Spans both neighbours, or one at the ends, so adjoining quads share a slanted edge
            // without gaps.
            var way = _points[Math.Min(i + 1, _quads)].Place - _points[Math.Max(i - 1, 0)].Place;
            var old = Math.Clamp((_time - born) / MathF.Max(Time, 0.01f), 0, 1);
            // Half the width to either side: at half its life, a piece going from 0.3 to 0 reaches
            // 0.075 each way.
            var side = Angles.Direction(Vector3.Cross(way, camera.Node.Position - place)) * ((StartWidth + (EndWidth - StartWidth) * old) / 2);
            var color = Vertex.PackColor(Colors.At(old));
            Vertex a = new() { Position = place - side, Uv = new(0, 0), Color = color }, b = new() { Position = place + side, Uv = new(0, 1), Color = color };
            if (i > 0) (corners[i * 4 - 4], corners[i * 4 - 3], corners[i * 4 - 2], corners[i * 4 - 1]) = (left, a, b, right);
            (left, right) = (a, b);
        }
    }

    internal override void Draw(GL gl, int part) => Quads.Draw(gl, _start, _quads);
}
