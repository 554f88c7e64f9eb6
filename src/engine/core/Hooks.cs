namespace Lanternway.Engine;

/// <summary>Which of the per-frame hooks a component class overrides: only those are ever called.</summary>
[Flags]
enum Hooks
{
    None = 0, FixedStep = 1, Frame = 2, LateFrame = 4, Immediate = 8, Pause = 16,
}
