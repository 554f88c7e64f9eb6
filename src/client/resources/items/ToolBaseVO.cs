namespace Lanternway.Client.Resources;

/// <summary>What a bag knows of a stack.</summary>
public class ToolBaseVO(string id, long counts, int bind) : IToolVO
{
    /// <summary>The slot.</summary>
    public long index { get; set; }

    /// <summary>The bag: one of the kinds of <see cref="PackConfig"/>.</summary>
    public int packType { get; set; }

    /// <summary>The item's number as text.</summary>
    public string id { get; set; } = id;
    public long counts { get; set; } = counts;

    /// <summary>The amount again, where it was given as a long number.</summary>
    public long lcounts { get; set; }

    /// <summary>For scripts that want to keep the id as a number.</summary>
    public int IntId;

    /// <summary>0 free, 1 bound on use, 2 bound.</summary>
    public int bind { get; set; } = bind;

    public IToolVO Clone() => new ToolBaseVO(id, counts, bind);
}
