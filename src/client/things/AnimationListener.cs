using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Stands on a body and hears its movements: the moments that clips name, and their end.</summary>
public sealed class AnimationListener : Component
{
    /// <summary>Whose body it is; null while it waits for the next one.</summary>
    public ThingPlayer? player { get; set; }

    /// <summary>For the scripts: a movement has named its end.</summary>
    public Action? onExitAnimation;

    public void OnAttack()
    {
        player?.OnAttack();
        MsgUtil.callFunc("AnimationListener.OnAttack");
    }

    // Moments that clips may name, and that nothing follows from.
    public void NewEvent() { }
    public void OnSpecialEventCall() { }
    public void OnCompleteRushing() { }
    public void RushToWait() { }

    public void OnIntoAnimation() => player?.OnIntoAnimation();

    public void OnExitAnimation()
    {
        if (player is { data: not null }) player.OnExitAnimation();
        onExitAnimation?.Invoke();
        MsgUtil.callFunc("AnimationListener.OnExitAnimation");
    }

    protected override void OnFrame()
    {
        if (player is { data: not null, animationControl.iaActionEnd: true }) player.OnExitAnimation();
    }
}
