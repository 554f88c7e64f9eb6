/*
 * Copies a body's node tree once, strips the copy to its meshes and animators, and shows it frozen
 * for a moment. Show places the copy and starts its time, updateAlpha has to run each frame after
 * that to fade and hide it, and once IsOver holds the same copy can be shown again.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>A clear copy of a body, with all that it rides and wears, in the pose of one moment.</summary>
sealed class ResidueShadowObj
{
    /// <summary>Seconds of real time that it is seen, and those in which it would fade away.</summary>
    const double Life = 0.2, lastTime = 0.5;

    readonly Node _source, _copy;
    readonly Animator? _sourceAnimator, _animator;
    readonly Material _material = new("after-image", Surface.Find("Custom/mesh/Custom_canYing_mesh")!);
    double _bornTime;

    public ResidueShadowObj(Node source)
    {
        _source = source;
        _copy = source.Copy(null);
        _copy.Name = "after-image";
        // The list is taken first because parts are destroyed on the way; the meshes share one
        // material, so one colour change fades them together.
        foreach (var part in _copy.GetBelow<Component>(inactiveToo: true).ToList())
        {
            if (part is MeshRenderer visual) (visual.Materials, visual.CastsShadow) = ([_material], false);
            else if (part is not Animator) part.Destroy();
        }
        (_sourceAnimator, _animator) = (AnimatorOf(source), AnimatorOf(_copy));
        if (_animator != null) _animator.Speed = 0;
    }

    static Animator? AnimatorOf(Node node) => node.GetBelow<Animator>(inactiveToo: true).FirstOrDefault();

    public bool IsOver => Clock.Real - _bornTime >= Life;

    public void Show()
    {
        _bornTime = Clock.Real;
        _copy.SetParent(null);
        _copy.SetLocal(_source.Position, _source.Rotation, _source.WorldScale);
        if (_sourceAnimator.Exists()) _animator!.Play(_sourceAnimator.StateHash, _sourceAnimator.NormalizedTime);
        _copy.Active = true;
        updateAlpha();
    }

    public void updateAlpha()
    {
        if (IsOver)
        {
            _copy.Active = false;
            return;
        }
        var color = CommonConfig.getResidueShadowColor();
        // After 0.1 s this leaves 80% of the configured opacity, and just before 0.2 s about 60%,
        // from where IsOver hides the copy at once.
        color.W *= (float)((_bornTime + lastTime - Clock.Real) / lastTime);
        _material.Color = color;
    }

    public void Destroy()
    {
        if (_copy.Exists()) _copy.Destroy();
    }
}
