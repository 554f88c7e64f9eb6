using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Tells how far the downloads have come: in the loading view, and in small print which file is on its way.</summary>
sealed class UpdateNotes(Label source) : Component
{
    /// <param name="file">The one on its way.</param>
    /// <param name="loaded">Bytes of <paramref name="total"/>.</param>
    public void Tell(string file, long loaded, long total)
    {
        var percent = (int)(loaded * 100 / total);
        LoadingScreen.getInstance().setPrgress($"{Lang.getValue(105008)}{percent}%）{loaded / 1000}/{total / 1000}KB", percent);
        if (source.Exists()) source.Text = Lang.getValue(105007) + file.TrimStart('/');
    }
}
