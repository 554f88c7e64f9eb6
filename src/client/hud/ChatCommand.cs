/*
 * Plays a voice message straight away when the notification brings its sound, and has the
 * registered ChatProxy ask the server when it brings a request; other bodies are ignored.
 */
using Lanternway.Proto;

namespace Lanternway.Client.Hud;

/// <summary>Somebody wants to hear a spoken message.</summary>
sealed class ChatCommand : ICommand
{
    public void Execute(Notification notification)
    {
        switch (notification.Body)
        {
            case VoiceMsgVO known: ChatProxy.playVoice(known); break;
            case proto10200003 request: (AppFacade.getInstance().RetrieveProxy(ChatProxy.NAME) as ChatProxy)?.Ask(request); break;
        }
    }
}
