using Lanternway.Engine;

namespace Lanternway.Client.Platform;

/// <summary>A plain desktop has nothing to be told, but it has pictures to choose from.</summary>
sealed class NoPlatform : IPlatformBridge
{
    const int Pictures = 201229, NoChooser = 201230, Understood = 10008;

    public void Call(string method, object? argument)
    {
        if (method != "OpenAlbum") return;
        FileDialog.Open(LanUtil.getValue(Pictures), "png;jpg;jpeg", static path => SDKInterface.Instance?.OnOpenAlbum(path),
            static () => Tell.Dialog.Show(LanUtil.getValue(NoChooser), Lang.getValue(Understood), static () => { }));
    }
}
