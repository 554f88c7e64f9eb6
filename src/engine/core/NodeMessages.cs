using System.Reflection;

namespace Lanternway.Engine;

/// <summary>Finds the method that answers a message sent to a component by name. Looked up once a type and name.</summary>
static class NodeMessages
{
    static readonly Dictionary<(Type, string), MethodInfo?> Known = [];

    /// <returns>False when the component has no such method.</returns>
    public static bool Deliver(Component component, string message, object? argument)
    {
        var key = (component.GetType(), message);
        if (!Known.TryGetValue(key, out var method)) Known[key] = method = Lookup(key.Item1, message);
        if (method == null) return false;
        try
        {
            method.Invoke(component, method.GetParameters().Length == 0 ? null : [argument]);
        }
        catch (Exception e)
        {
            Log.Exception(e.InnerException ?? e, $"{component.Node.Name}: {message}");
        }
        return true;
    }

    static MethodInfo? Lookup(Type type, string name)
    {
        for (var at = type; at != null && at != typeof(Component); at = at.BaseType)
            foreach (var method in at.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (method.Name == name && method.GetParameters().Length <= 1) return method;
        return null;
    }
}
