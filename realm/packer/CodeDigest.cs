using System.Reflection;

namespace Lanternway.Packer;

/// <summary>What a recipe's code is, as bytes that change when the code does.</summary>
public sealed class CodeDigest
{
    public byte[] Of(MethodInfo method) => method.Module.ModuleVersionId.ToByteArray();
}
