namespace Lanternway.Content.Models;

/// <summary>How somebody is built: half widths at the shoulders' joints and the hips', in units.</summary>
readonly record struct Build(float Shoulders, float Hips);
