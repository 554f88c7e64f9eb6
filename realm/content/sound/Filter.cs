namespace Lanternway.Content.Sound;

/// <summary>A filter whose pitch may move while it runs.</summary>
struct Filter
{
    double _low, _band;

    public double Low => _low;
    public double Band => _band;
    public double High { get; private set; }

    /// <param name="pitch">Hertz, up to a sixth of the sample rate.</param>
    /// <param name="width">2 wide, 0.1 a whistle.</param>
    public void Run(double input, double pitch, double width)
    {
        var step = 2 * Math.Sin(Math.PI * Math.Min(pitch, Tape.Rate / 6.0) / Tape.Rate);
        _low += step * _band;
        High = input - _low - width * _band;
        _band += step * High;
    }
}
