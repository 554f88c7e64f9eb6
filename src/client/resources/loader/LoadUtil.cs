using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Lets developers look into the loader while the game runs: the view stands where the loader keeps its models.</summary>
public sealed class LoadUtil : Component
{
    protected override void OnStart() => LoadManager.poolObject.GetOrAdd<LoadManagerViewer>();
}
