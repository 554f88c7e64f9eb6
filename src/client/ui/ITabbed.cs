namespace Lanternway.Client.UI;

/// <summary>What stands behind a tab.</summary>
public interface ITabbed
{
    /// <summary>The tab has been chosen; again when it was already.</summary>
    void init();

    /// <summary>Another tab has been chosen.</summary>
    void dispose();
    bool isCreated();

    /// <summary>The tab's caption.</summary>
    string getTitle();

    /// <summary>The name of the tab's node.</summary>
    string getEnglishTitle();
}
