using System.Numerics;

namespace Lanternway.Engine;

/// <summary>The lanterns nearest to what a camera looks at, and for each thing the few that reach it.</summary>
sealed class LightSet
{
    const int MostPerDraw = 8;

    readonly List<(float Distance, PointLight Light)> _near = [];
    readonly Vector4[] _spheres = new Vector4[FrameData.MostLights];
    int _count;

    public void Gather(Camera camera, in Frustum frustum, ref FrameData data)
    {
        _near.Clear();
        var focus = camera.Node.Position + camera.Node.Forward * 12;
        foreach (var light in PointLight.All)
        {
            if ((camera.Layers >> light.Node.Layer & 1) == 0 || light.Strength == 0) continue;
            var place = light.Node.Position;
            if (frustum.Sees(new(place, new(light.Range)))) _near.Add((Vector3.Distance(focus, place), light));
        }
        _near.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        _count = Math.Min(_near.Count, FrameData.MostLights);
        // The last ones fade in and out, so that none pops up when the camera moves.
        var edge = _near.Count > FrameData.MostLights ? _near[FrameData.MostLights].Distance : float.MaxValue;
        for (var i = 0; i < _count; i++)
        {
            var (distance, light) = _near[i];
            var place = light.Node.Position;
            data.LightPlaces[i] = new(place, 1 / (light.Range * light.Range));
            data.LightColors[i] = new(light.Now * Math.Clamp((edge - distance) / 3, 0, 1), 0);
            _spheres[i] = new(place, light.Range);
        }
    }

    /// <summary>The numbers of the lights that reach a box, nearest to the focus first, a byte each.</summary>
    public ulong Reaching(in Bounds box, out int count)
    {
        var lights = 0ul;
        count = 0;
        for (var i = 0; i < _count && count < MostPerDraw; i++)
        {
            var sphere = _spheres[i];
            if (box.DistanceSquared(sphere.AsVector3()) > sphere.W * sphere.W) continue;
            lights |= (ulong)i << (count++ * 8);
        }
        return lights;
    }
}
