namespace Lanternway.Client.UI;

/// <summary>A short notice.</summary>
/// <param name="bgStyle">The sprite behind it; null for none.</param>
/// <param name="showpos">One of <see cref="OperateAlert"/>'s places.</param>
/// <param name="addTime">Seconds that it is shown.</param>
public sealed record MsgStruct(string msg, string? bgStyle, int showpos, float addTime, int fontSize);
