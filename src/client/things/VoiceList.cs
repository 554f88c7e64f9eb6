namespace Lanternway.Client.Things;

/// <summary>What a player has said, for the scripts that keep it there.</summary>
public sealed class VoiceList
{
    public List<VoiceVO> voiceList = [];
}
