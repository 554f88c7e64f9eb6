using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>What the update scene was built with, for the components that its node gets.</summary>
sealed class UpdateNotes(Label source) : Component
{
    /// <summary>Small print: where the file on its way comes from.</summary>
    public Label Source { get; } = source;
}
