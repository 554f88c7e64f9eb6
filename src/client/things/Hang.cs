using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A throw into the air on the spot: as long up as down.</summary>
/// <param name="seconds">From the ground to the ground.</param>
/// <param name="delay">Seconds before it begins.</param>
public sealed class Hang(AnimalPlayer player, float seconds, float height, float delay) : ShiftBehaviour(player, Vector2.Zero, -1)
{
    readonly double _begin = Clock.Real + delay;

    public override void ShiftingBehaviour()
    {
        var time = Clock.Real - _begin;
        if (time <= 0) return;
        if (time > seconds) CallFinish();
        else player.setHeightPos(height * (float)(1 - Math.Abs(time * 2 / seconds - 1)));
    }

    public override void FinishBehaviour()
    {
        if (player.avatar != null) player.setHeightPos(0);
    }

    public override void CallFinish() => player.OnHang();
    public override void ChangeMap() => player.setHeightPos(0);
}
