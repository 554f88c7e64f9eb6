using System.Net;

/// <summary>Every server is called by itself. A <see cref="WebProxy"/> without an address would name each as its own proxy.</summary>
sealed class NoProxy : IWebProxy
{
    public ICredentials? Credentials { get; set; }

    public Uri? GetProxy(Uri destination) => null;

    public bool IsBypassed(Uri host) => true;
}
