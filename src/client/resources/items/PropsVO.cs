namespace Lanternway.Client.Resources;

/// <summary>A stack of something to use.</summary>
public sealed class PropsVO(string id, int counts, int bind) : ToolVO(id, counts, bind)
{
    public int batchUse => Int("batchUse");
    public string? use_des => Text("use_des");
    public int use_tip => Int("prompt_use");
}
