namespace Lanternway.Client.Things;

/// <summary>One spoken message; its length in seconds.</summary>
public sealed class VoiceVO
{
    public string? voice_id;
    public int channel, length;
}
