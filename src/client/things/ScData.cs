namespace Lanternway.Client.Things;

/// <summary>An effect that the tables place on a map.</summary>
public class ScData : ThingData
{
    /// <summary>Shown over the interface instead.</summary>
    public bool isUI;
}
