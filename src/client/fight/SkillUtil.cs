using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>What monsters shout while they use a skill.</summary>
public static class SkillUtil
{
    /// <summary>Seconds between two shouts, and steps for which one can be read.</summary>
    const int Pause = 5, Shown = 120;

    sealed class Shout
    {
        public double Last = -Pause;
        public Label? Label;
    }

    /// <param name="text">Several shouts, joined by ","; one of them is chosen.</param>
    public static void speak(string text)
    {
        var shout = Lifetime.Stay.Own<Shout>();
        if (Clock.Game - shout.Last < Pause || ContainerUtil.getConainer("bottomMiddle") is not { } corner) return;
        shout.Last = Clock.Game;
        if (shout.Label.OrNone() is not { } label)
        {
            shout.Label = label = UICreate.createLabel(corner, "", -200, 200, fontSize: 30);
            (label.HasGradient, label.GradientTop, label.GradientBottom) = (true, Vector4.One, new(147 / 255f, 15 / 255f, 231 / 255f, 1));
        }
        var shouts = text.Split(',');
        label.Text = shouts[Random.Shared.Next(shouts.Length)];
        FrameTimerManager.getInstance().add("showBoss", Shown, 1, label.Node.Destroy);
    }
}
