using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>What an effect's model is made of, looked up once for all who play it.</summary>
sealed class EffectParts : Component
{
    Visual[] _visuals = [];
    SoundSource[] _sounds = [];

    protected override void OnCreated()
    {
        _visuals = [.. Node.GetBelow<Visual>(inactiveToo: true)];
        _sounds = [.. Node.GetBelow<SoundSource>(inactiveToo: true)];
    }

    public void Show(float opacity, float volume)
    {
        foreach (var visual in _visuals) visual.Opacity = opacity;
        foreach (var sound in _sounds) sound.Volume = volume;
    }

    /// <summary>Puts it before or behind other clear things.</summary>
    public void Order(int order)
    {
        foreach (var visual in _visuals) visual.SortingOrder = order;
    }
}
