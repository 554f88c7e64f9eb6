namespace Lanternway.Client.Resources;

/// <summary>How a model that is given back leaves the picture. All are switched off and kept for the next user.</summary>
public enum ReleaseType
{
    ActiveFalse,
    MoveFar,
    Desotry,
}
