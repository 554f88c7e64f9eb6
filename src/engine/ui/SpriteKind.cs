/*
 * Sliced without a border is drawn like Simple, as one stretched rectangle.
 */
namespace Lanternway.Engine;

public enum SpriteKind { Simple, Sliced, Tiled, Filled }
