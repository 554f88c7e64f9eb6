using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>What a widget shows of the loader's: one result at a time, held until the next one is asked for. Nothing arrives
/// any more for a widget that has let go.</summary>
/// <param name="holder">The name under which the loader counts the widget.</param>
/// <param name="arrived">Gets the result and the parameter given with the request.</param>
sealed class HeldResource(string holder, Action<LoadParam, object?> arrived)
{
    string? _url;

    public LoadParam? Held { get; private set; }

    public void Load(LoadFileType type, string url, object? param = null, int priority = 2, float keepTime = 5,
        LoadRequest.ErrorDelegate? failed = null, bool isReal = false)
    {
        Release();
        _url = url;
        LoadManager.getInstance().Load(type, url, Arrive, param, priority, failed, null, keepTime, isReal);
    }

    void Arrive(LoadRequest request, object? param)
    {
        if (request.url != _url || Held != null) return;
        Held = LoadManager.getInstance().getResource(request, holder);
        if (Held != null && Held.checkRes()) arrived(Held, param);
        else Log.Error("curParam is null :" + _url);    // the file has come, but not with what its kind needs
    }

    /// <summary>Gives the result back, and withdraws what is still on its way.</summary>
    public void Release()
    {
        LoadManager.getInstance().returnResource(Held, holder);
        if (_url != null) LoadManager.getInstance().removeLoad(_url, Arrive);
        (Held, _url) = (null, null);
    }

    /// <summary>Parts an address such as "/uiatlas/items.web?sword"; null for one that names no sprite.</summary>
    public static (string Bundle, string Sprite)? Split(string? address) =>
        address?.LastIndexOf('?') is { } cut and >= 0 ? (address[..cut], address[(cut + 1)..]) : null;
}
