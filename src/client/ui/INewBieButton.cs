using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>What the guide for new players can point at.</summary>
public interface INewBieButton
{
    int width { get; set; }
    int height { get; set; }
    Node owner { get; }
}
