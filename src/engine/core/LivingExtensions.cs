using System.Diagnostics.CodeAnalysis;

namespace Lanternway.Engine;

public static class LivingExtensions
{
    /// <summary>The one way to ask whether a node, component or other living thing is there: false for null and for
    /// everything that has been destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this ILiving? it) => it is { IsAlive: true };

    /// <summary>The thing itself, or null once it is gone: for chains such as <c>owner.OrNone()?.Name</c>.</summary>
    public static T? OrNone<T>(this T? it) where T : class, ILiving => it is { IsAlive: true } ? it : null;
}
