namespace Lanternway.Realm;

/// <summary>How an answer of the file server goes wrong.</summary>
public enum FileFaultKind
{
    /// <summary>The connection breaks after so many bytes of the body.</summary>
    Cut,

    /// <summary>Announces this length, and sends no byte beyond it; when it is too large, the rest never comes.</summary>
    Length,

    /// <summary>Answers with this status and no body.</summary>
    Status,

    /// <summary>Turns the bits of the byte at this place of the file.</summary>
    Corrupt,

    /// <summary>Takes the request and never answers; with a place, falls silent after so many bytes.</summary>
    Silence,
}
