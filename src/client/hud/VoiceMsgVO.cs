namespace Lanternway.Client.Hud;

/// <summary>A spoken message and its sound.</summary>
/// <param name="voiceLength">Seconds, as its speaker's client tells.</param>
public sealed record VoiceMsgVO(string voiceId, byte[]? vcontent, int voiceLength);
