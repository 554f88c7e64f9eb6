namespace Lanternway.Client.Script;

/// <summary>Whether the role may go where it is tried. Scripts ask before they send it.</summary>
public static class CommonEnterTestUtil
{
    /// <summary>The client keeps nobody out; a server that does says so itself.</summary>
    public static bool canEnterTest(bool showTip, bool cancelAction) => true;
}
