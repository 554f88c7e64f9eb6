/*
 * Finds by reflection which per-frame hooks a component's class overrides, and keeps the answer by
 * type, so later components of that type cost one lookup.
 */
using System.Reflection;

namespace Lanternway.Engine;

static class HookTable
{
    static readonly Dictionary<Type, Hooks> Known = [];

    public static Hooks Of(Component component)
    {
        var type = component.GetType();
        // A miss leaves hooks at None, ready for the flags.
        if (Known.TryGetValue(type, out var hooks)) return hooks;
        if (Has(type, nameof(Component.OnFixedStep))) hooks |= Hooks.FixedStep;
        if (Has(type, nameof(Component.OnFrame))) hooks |= Hooks.Frame;
        if (Has(type, nameof(Component.OnLateFrame))) hooks |= Hooks.LateFrame;
        if (Has(type, nameof(Component.OnImmediate))) hooks |= Hooks.Immediate;
        if (Has(type, nameof(Component.OnPause))) hooks |= Hooks.Pause;
        return Known[type] = hooks;
    }

    /// <summary>
    /// An override inherited from a class in between counts too, as that class declares it.
    /// </summary>
    static bool Has(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
