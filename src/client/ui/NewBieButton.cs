using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The base of widgets that the guide can point at. Those that know their size tell it; the others pass for a
/// button of the usual one.</summary>
public abstract class NewBieButton : Component, INewBieButton
{
    public virtual int width { get => Sizes.Button; set { } }
    public virtual int height { get => Sizes.ButtonHeight; set { } }
    public virtual Node owner => Node;

    /// <summary>Lets go of all that the widget holds. Runs when the node is destroyed, at the latest.</summary>
    public virtual void dispose() { }

    protected override void OnDestroyed() => dispose();
}
