using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>Black bars at the upper and the lower edge, as in a film, while a role stands still.</summary>
sealed class BlackBars
{
    const float Height = 44, Seconds = 0.5f;

    readonly Node _upper, _lower;

    public BlackBars(Sheet sheet)
    {
        _upper = Bar(sheet.At(0, 1, "upper"), Hidden);
        _lower = Bar(sheet.At(0, -1, "lower"), -Hidden);
    }

    // In the smallest screen; the sheets move out with the edges of a larger one.
    static float Hidden => (MapConfig.DEFAULT_HEIGHT + Height) / 2;
    static float Shown => (MapConfig.DEFAULT_HEIGHT - Height) / 2;

    static Node Bar(Sheet sheet, float y) => sheet.Box("bar", 0, y, 4000, Height, new(0, 0, 0, 1)).Node;

    public void Come() => Move(Shown);
    public void Go() => Move(Hidden);

    void Move(float y)
    {
        TweenPosition.Start(_upper, Seconds, new(0, y, 0)).Easing = Easing.EaseInOut;
        TweenPosition.Start(_lower, Seconds, new(0, -y, 0)).Easing = Easing.EaseInOut;
    }
}
