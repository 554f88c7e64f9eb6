namespace Lanternway.Content.Models;

/// <summary>How somebody is built: half widths at the shoulders' joints and the hips', in units. <paramref name="Back"/> is how far
/// behind the spine a weapon hangs: long hair needs room.</summary>
readonly record struct Build(float Shoulders, float Hips, float Back = 0.165f);
