namespace Lanternway.Bench;

/// <summary>A group of figures. Every class that implements this is found and run; keep it to seconds.</summary>
public interface IBenchmark
{
    /// <summary>One word, by which the group is chosen on the command line.</summary>
    string Name { get; }

    IEnumerable<Figure> Run();
}
