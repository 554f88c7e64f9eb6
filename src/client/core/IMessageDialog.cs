namespace Lanternway.Client.Core;

/// <summary>The one dialog that tells the player of trouble. There is one at a time.</summary>
public interface IMessageDialog
{
    bool IsOpen { get; }

    /// <summary>Does nothing while a dialog is open.</summary>
    void Show(string text, string button, Action pressed);
    void Close();
}
