namespace Lanternway.Client.Core;

/// <summary>What a notification sets off. A new one is made for each notification.</summary>
public interface ICommand
{
    void Execute(Notification notification);
}
