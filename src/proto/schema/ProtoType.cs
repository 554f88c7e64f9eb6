namespace Lanternway.Proto;

/// <summary>What a field holds, or what each element of a list field holds.</summary>
public enum ProtoType
{
    Int32 = 1,
    Int64 = 2,
    UInt32 = 3,
    UInt64 = 4,
    Float = 5,
    String = 7,
    Message = 8,
    Bytes = 9,
    Bool = 10,
}
