namespace Lanternway.Client.Resources;

/// <summary>Loads of one class share a lane: so many at once, and a pause after each, which spreads heavy work over frames.</summary>
sealed class LoadLane(int limit, double pause)
{
    int _running;
    double _nextStart = double.NegativeInfinity;

    public bool IsFree(double now) => _running < limit && now >= _nextStart;

    public void Enter() => _running++;

    public void Leave(double now)
    {
        _running--;
        _nextStart = now + pause;
    }
}
