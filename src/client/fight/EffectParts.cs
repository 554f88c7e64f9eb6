using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>What an effect's model is made of, looked up once for all who play it.</summary>
sealed class EffectParts : Component
{
    Visual[] _visuals = [];
    SoundSource[] _sounds = [];
    PointLight[] _lights = [];

    protected override void OnCreated()
    {
        _visuals = [.. Node.GetBelow<Visual>(inactiveToo: true)];
        _sounds = [.. Node.GetBelow<SoundSource>(inactiveToo: true)];
        _lights = [.. Node.GetBelow<PointLight>(inactiveToo: true)];
    }

    /// <param name="floor">The height of the ground that it stands on.</param>
    public void Show(float opacity, float volume, float floor, bool isLit)
    {
        foreach (var visual in _visuals) (visual.Opacity, visual.Floor) = (opacity, floor);
        foreach (var sound in _sounds) sound.Volume = volume;
        foreach (var light in _lights) light.Enabled = isLit;
    }

    /// <summary>Puts it before or behind other clear things.</summary>
    public void Order(int order)
    {
        foreach (var visual in _visuals) visual.SortingOrder = order;
    }
}
