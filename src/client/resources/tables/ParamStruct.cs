namespace Lanternway.Client.Resources;

/// <summary>One attribute with up to four values.</summary>
/// <param name="name">The attribute's column, if it came from a row.</param>
/// <param name="index">Its number, by which texts and weights are found.</param>
public sealed class ParamStruct(string? name, int index, float value, float value2 = 0, float value3 = 0, float value4 = 0)
{
    public string? name = name;
    public int index = index;
    public float value = value, value2 = value2, value3 = value3, value4 = value4;

    public void AccValue(float more, float more2, float more3, float more4)
    {
        value += more;
        value2 += more2;
        value3 += more3;
        value4 += more4;
    }

    /// <summary>The id of its name's text.</summary>
    public int lanIndex => ToolUtil.getAttrName(index);

    /// <summary>What it adds to the combat power.</summary>
    public int force => index >= 0 && index < RoleDefine.paramFightList.Length ? (int)(RoleDefine.paramFightList[index] * value) : 0;

    /// <summary>0 the attribute's number, 1 to 4 the values.</summary>
    public object this[int field] => field switch { 0 => index, 2 => value2, 3 => value3, 4 => value4, _ => value };
}
