namespace Lanternway.Realm;

/// <summary>One fault; what <paramref name="At"/> means depends on the kind.</summary>
sealed record FileFault(FileFaultKind Kind, long At);
