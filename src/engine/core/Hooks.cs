using System.Reflection;

namespace Lanternway.Engine;

/// <summary>Which of the per-frame hooks a component class overrides: only those are ever called.</summary>
[Flags]
enum Hooks
{
    None = 0, FixedStep = 1, Frame = 2, LateFrame = 4, Immediate = 8, Pause = 16,
}

static class HookTable
{
    static readonly Dictionary<Type, Hooks> Known = [];

    public static Hooks Of(Component component)
    {
        var type = component.GetType();
        if (Known.TryGetValue(type, out var hooks)) return hooks;
        if (Has(type, nameof(Component.OnFixedStep))) hooks |= Hooks.FixedStep;
        if (Has(type, nameof(Component.OnFrame))) hooks |= Hooks.Frame;
        if (Has(type, nameof(Component.OnLateFrame))) hooks |= Hooks.LateFrame;
        if (Has(type, nameof(Component.OnImmediate))) hooks |= Hooks.Immediate;
        if (Has(type, nameof(Component.OnPause))) hooks |= Hooks.Pause;
        return Known[type] = hooks;
    }

    static bool Has(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
}
