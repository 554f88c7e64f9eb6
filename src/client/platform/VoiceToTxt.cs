namespace Lanternway.Client.Platform;

/// <summary>What was understood of a spoken message.</summary>
/// <param name="index">Which message it was.</param>
public sealed class VoiceToTxt(int index, string text)
{
    public int index = index;
    public string text = text;
}
