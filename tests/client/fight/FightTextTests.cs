using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Fight;

/// <summary>Numbers over creatures that stand close together.</summary>
public sealed class FightTextTests : IDisposable
{
    const int Reedling = 20011;

    readonly Play _play = new();

    public void Dispose() => _play.Dispose();

    /// <summary>What a number covers while it can be read.</summary>
    static List<(float Left, float Right, float Low, float High)> Readable() =>
    [
        .. Scenes.Find("text_effect")!.GetBelow<NumberSprite>().Where(static number => number.Node.LocalPosition.Z == 0
            && number.Node.GetBelow<Sprite>().First().Alpha > 0.99f).Select(static number =>
        {
            var (at, half, line) = (number.Node.LocalPosition, number.Node.LocalScale.X * number.Width / 2, number.Node.LocalScale.Y * 12);
            return (at.X - half, at.X + half, at.Y - line, at.Y + line);
        }),
    ];

    [Fact]
    public void Numbers_over_a_crowd_can_all_be_read()
    {
        var foes = Enumerable.Range(0, 2).Select(_ => _play.Spawn(Reedling)).ToArray();
        foreach (var foe in foes) foe.setPosPoint(Play.Role.currentPoint.X + 1.2f, Play.Role.currentPoint.Y, 0);
        var most = 0;
        for (var step = 0; step < 60; step++)
        {
            if (step % 8 == 0)
            {
                foreach (var foe in foes) foe.addFightText(TextTweenDefine.HIT, 126, TextTweenDefine.MY_SOURCE, Play.Role);
                Play.Role.addFightText(TextTweenDefine.HIT, -27, TextTweenDefine.OTHER_SOURCE, foes[0]);
            }
            _play.Step();
            var numbers = Readable();
            most = Math.Max(most, numbers.Count);
            for (var i = 0; i < numbers.Count; i++)
                for (var j = 0; j < i; j++)
                {
                    var (a, b) = (numbers[i], numbers[j]);
                    Assert.False(a.Left < b.Right && b.Left < a.Right && a.Low < b.High && b.Low < a.High, $"{a} covers {b} in step {step}");
                }
        }
        Assert.InRange(most, 5, 20);
        Assert.Empty(_play.Faults);
    }
}
