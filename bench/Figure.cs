using System.Globalization;

namespace Lanternway.Bench;

/// <summary>One measured value beside what it is held against; less is better.</summary>
/// <param name="Reference">What <paramref name="Limit"/> is: a rival's name, or a budget.</param>
public sealed record Figure(string Name, double Value, string Unit, string Reference, double Limit)
{
    /// <summary>Bytes are the same on every machine, however busy it is.</summary>
    public bool IsTooMuchGarbage => Unit == "bytes" && Reference is "at most" or "budget" && Value > Limit;

    public override string ToString()
    {
        string ratio = Value <= 0 ? "-" : Limit <= 0 ? "more" : Value <= Limit ? $"{Text(Limit / Value)} times less" : $"{Text(Value / Limit)} times as much";
        return $"{Name,-28} {Text(Value),9} {Unit,-5}  {Reference} {Text(Limit)} {Unit}, {ratio}";
    }

    // Three digits tell enough.
    static string Text(double value) =>
        value.ToString(value >= 100 ? "F0" : value >= 10 ? "F1" : "F2", CultureInfo.InvariantCulture);
}
