namespace Lanternway.Client.Sound;

/// <summary>How many samples a second a voice has: 8000, 16000, or 4000.</summary>
public enum BandMode { Narrow, Wide, Max }
