namespace Lanternway.Client.Core;

/// <summary>Hears notifications by name, whether a command answers them or not.</summary>
public interface IMediator
{
    IReadOnlyCollection<string> Interests { get; }
    void Handle(Notification notification);
}
