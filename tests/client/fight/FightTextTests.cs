/*
 * Checks where the floating numbers of a fight stand on the screen, by driving a running game and
 * measuring sprites. A test places creatures around the role, adds numbers with addFightText,
 * steps the game and compares rectangles. Readable supplies those of the numbers; the places of
 * heads and names are carried from the world into the space of the text_effect node, so that both
 * can be compared.
 */
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Fight;

/// <summary>Numbers over creatures that stand close together.</summary>
public sealed class FightTextTests : IDisposable
{
    const int Reedling = 20011;

    /// <summary>
    /// xUnit builds a new instance of the class for each test, so no test meets the numbers or
    /// creatures of another.
    /// </summary>
    readonly Play _play = new();

    public void Dispose() => _play.Dispose();

    /// <summary>What a number covers while it can be read.</summary>
    static List<(float Left, float Right, float Low, float High)> Readable() =>
    [
        .. Scenes.Find("text_effect")!.GetBelow<NumberSprite>().Where(static number => number.Node.LocalPosition.Z == 0
            && number.Node.GetBelow<Sprite>().First().Alpha > 0.99f).Select(static number =>
        {
            // Width and height shrink and grow with the sprite's scale. At scale 1 a number 40
            // wide at (100, 50) covers 80 to 120 across and 32 to 68 upwards.
            var (at, half, line) = (number.Node.LocalPosition, number.Node.LocalScale.X * number.Width / 2, number.Node.LocalScale.Y * 18);
            return (at.X - half, at.X + half, at.Y - line, at.Y + line);
        }),
    ];

    [Fact]
    public void Numbers_over_a_crowd_can_all_be_read()
    {
        var foes = Enumerable.Range(0, 2).Select(_ => _play.Spawn(Reedling)).ToArray();
        // Both foes get the same point, so their numbers compete for the same room, with the
        // role's own close by.
        foreach (var foe in foes) foe.setPosPoint(Play.Role.currentPoint.X + 1.2f, Play.Role.currentPoint.Y, 0);
        var most = 0;
        for (var step = 0; step < 60; step++)
        {
            // Three numbers come at steps 0, 8, 16 and so on up to 56, which makes 24 in all, with
            // older ones still rising.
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
                    // Two rectangles overlap when they do so across and upwards at once. The
                    // comparisons are strict, so numbers whose edges just touch pass.
                    Assert.False(a.Left < b.Right && b.Left < a.Right && a.Low < b.High && b.Low < a.High, $"{a} covers {b} in step {step}");
                }
        }
        // Without the lower bound the test would also pass if numbers hardly ever became readable
        // together.
        Assert.InRange(most, 5, 20);
        Assert.Empty(_play.Faults);
    }

    /// <summary>A loss beside the role would seem to be a foe's.</summary>
    [Fact]
    public void What_the_role_loses_rises_over_its_own_head()
    {
        var foe = _play.Spawn(Reedling);
        foreach (var side in (ReadOnlySpan<float>)[-1.5f, 1.5f])
        {
            foe.setPosPoint(Play.Role.currentPoint.X + side, Play.Role.currentPoint.Y, 0);
            for (var blow = 0; blow < 3; blow++)
            {
                Play.Role.addFightText(TextTweenDefine.HIT, -192, TextTweenDefine.OTHER_SOURCE, foe);
                _play.Step(9);
                // The head is a point in the world. It goes through the main camera to the screen,
                // loses its depth, and goes through the interface camera into the space in which
                // the numbers lie.
                var head = Scenes.Find("text_effect")!.ToLocal(UICamera.Main!.Camera.ToWorld(Camera.Main!.ToScreen(Play.Role.gRoot!.Find("head")!.Position) with { Z = 0 }));
                // Assert.All is content with an empty list, so there has to be a number first.
                Assert.NotEmpty(Readable());
                Assert.All(Readable(), number => Assert.True(number.Low > head.Y && number.Left < head.X && number.Right > head.X, $"{number} isn't over {head}"));
            }
            _play.Step(60);
        }
    }

    [Fact]
    public void Digits_stand_beside_the_word_before_them()
    {
        Play.Role.addFightText(TextTweenDefine.HIT, 20, TextTweenDefine.EXP_SOURCE, Play.Role);
        var parts = Scenes.Find("text_effect")!.GetBelow<NumberSprite>().Single().Node.GetBelow<Sprite>().ToList();
        var word = parts.Single(static part => part.SpriteName == TextTweenDefine.Experience);
        // The word's right edge may reach a quarter of a digit's width into the digit. A digit 20
        // wide at 30 begins at 20, and the word may end at 25 at most.
        foreach (var digit in parts.Where(part => part != word))
            Assert.True(word.Node.LocalPosition.X + word.Width / 2 <= digit.Node.LocalPosition.X - digit.Width / 4, $"{digit.SpriteName} stands on the word");
    }

    [Fact]
    public void What_a_pet_does_leaves_its_master_s_name_free()
    {
        const int foxcub = 1105002;
        Play.Command("item", foxcub, 1);
        // Having the item isn't enough: this message makes a pet of it, and the pet has to be
        // loaded before it can be the source of a number.
        ConnectionManager.getConnection().sendMsg(new Proto11400107 { pack_type = 1, itemid = foxcub, count = 1 });
        _play.Until(static () => Play.Role.pet is { isLoaded: true });
        var (foe, place) = (_play.Spawn(Reedling), Play.Role.currentPoint);
        var name = Play.Role.gRoot!.Find("head")!.GetBelow<Label>().First();
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(0, 0.1f), (0, 1), (0.7f, 0.5f), (-0.7f, 0.5f)])
        {
            foe.setPosPoint(place.X + x, place.Y + y, 0);
            foe.addFightText(TextTweenDefine.MISS, 0, TextTweenDefine.PET_SOURCE, Play.Role.pet);
            // Measured once for each place of the foe, as the role stands still during the sixty
            // steps.
            var at = Scenes.Find("text_effect")!.ToLocal(UICamera.Main!.Camera.ToWorld(Camera.Main!.ToScreen(name.Node.Position) with { Z = 0 }));
            for (var step = 0; step < 60; step++)
            {
                // The name counts as a strip 16 high around its middle. The check comes before the
                // step, so a number is also caught where it first appears.
                Assert.DoesNotContain(Readable(), number => number.Left < at.X + name.Width / 2 && number.Right > at.X - name.Width / 2
                    && number.Low < at.Y + 8 && number.High > at.Y - 8);
                _play.Step();
            }
        }
    }
}
