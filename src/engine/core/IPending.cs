namespace Lanternway.Engine;

/// <summary>Work that ends in a later frame: a web request, a scene that loads.</summary>
public interface IPending
{
    bool IsDone { get; }
}
