using System.Net;

namespace Lanternway.Realm;

/// <summary>How many are connected to a port. It has a limit, and no machine alone can take all the places. From any thread.</summary>
sealed class Crowd
{
    const int Most = 1000, MostOfOne = 100;

    readonly Lock _lock = new();
    readonly Dictionary<IPAddress, int> _places = [];
    int _all;

    /// <summary>False when there is no place left for this address. Whoever has come in leaves once.</summary>
    public bool Enter(IPAddress from)
    {
        lock (_lock)
        {
            int taken = _places.GetValueOrDefault(from);
            if (taken == MostOfOne || _all == Most) return false;
            _places[from] = taken + 1;
            _all++;
            return true;
        }
    }

    public void Leave(IPAddress from)
    {
        lock (_lock)
        {
            if (--_places[from] == 0) _places.Remove(from);
            _all--;
        }
    }
}
