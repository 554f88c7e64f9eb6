/*
 * Selects where Particles places new ones; Point is the default.
 */
namespace Lanternway.Engine;

public enum EmitterShape { Point, Sphere, Box, Ring }
