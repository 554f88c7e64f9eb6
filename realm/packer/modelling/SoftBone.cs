namespace Lanternway.Packer.Modelling;

/// <summary>How a bone of cloth or hair comes late. <paramref name="Stiff"/> is the pull back to its rest, 0 to 1 a step;
/// <paramref name="Drag"/> the share of its speed that it loses; <paramref name="Weight"/> how much it hangs;
/// <paramref name="Thick"/> its distance from <see cref="Rig.Solids"/> and the floor; below 0 it minds the floor alone.</summary>
public sealed record SoftBone(float Stiff = 0.12f, float Drag = 0.12f, float Weight = 1, float Thick = 0.02f);
