/*
 * Gives callers one view of a stack, money included.
 */
namespace Lanternway.Client.Resources;

/// <summary>A stack of an item.</summary>
public interface IToolVO
{
    long index { get; set; }
    string id { get; set; }
    long counts { get; set; }
    long lcounts { get; set; }
    int bind { get; set; }
    /// <summary>
    /// ToolBaseVO carries over id, counts and bind; index and lcounts restart at 0.
    /// </summary>
    IToolVO Clone();
}
