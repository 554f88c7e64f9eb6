/*
 * Puts a UIEffect on its node with callback and modelName set, and starts the load last.
 */
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Lights and models among widgets.</summary>
public static partial class UICreate
{
    public static UIEffect createEffect(Node? p, string url = "", float x = 0, float y = 0, float z = 0, Action<UIEffect>? callback = null,
        string? modelName = null)
    {
        var effect = Put(new UIEffect { callBack = callback, modelName = modelName }, p, "effect", x, y, z);
        // Arrive renames the node and hangs the model under it.
        effect.url = url;
        return effect;
    }
}
