namespace Lanternway.Client.Script;

/// <summary>Where the role has a thing: on its body, or in its pack.</summary>
public static class SequenceUtil
{
    public const int BODY = 1, PACK = 2;
}
