using System.Net.Sockets;

namespace Lanternway.Realm;

/// <summary>What a client says. It can be asked whether all of that has been dealt with.</summary>
sealed class Ear(Socket socket) : NetworkStream(socket)
{
    volatile bool _isListening;

    public bool HasHeardAll
    {
        get
        {
            // In this order: whoever has taken something in listens again only when it's dealt with.
            try { return !Socket.Poll(0, SelectMode.SelectRead) && _isListening; }
            catch (ObjectDisposedException) { return false; }
        }
    }

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
    {
        _isListening = true;
        // This takes nothing in yet, and now and then it ends for nothing.
        do await Socket.ReceiveAsync(Memory<byte>.Empty, cancellationToken);
        while (!Socket.Poll(0, SelectMode.SelectRead));
        _isListening = false;
        return await base.ReadAsync(buffer, cancellationToken);
    }
}
