namespace Lanternway.Content.Models;

/// <summary>A face's colours. <paramref name="Eyes"/> is how far they open, <paramref name="Brows"/> how much higher the brows sit.
/// Men have a wider jaw, narrower eyes and thicker brows.</summary>
sealed record Face(uint Skin, uint Hair, uint Iris, float Eyes = 1, float Brows = 0, bool IsMan = false);
