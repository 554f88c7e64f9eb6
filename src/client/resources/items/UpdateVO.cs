using Lanternway.Proto;

namespace Lanternway.Client.Resources;

/// <summary>A change with the items that it is about.</summary>
public sealed class UpdateVO(string type) : BaseUpdateVO(type)
{
    public int count, source;
    public List<ItemUpdate> uList { get; set; } = [];
}
