using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Gives its node the components of one row of <see cref="SceneScripts"/> when it starts. Disabled, it waits until
/// another component enables it; that orders the parts of a scene.</summary>
public sealed class SceneBaseDll(string name) : Component
{
    protected override void OnStart() => SceneScripts.AddTo(Node, name);
}
