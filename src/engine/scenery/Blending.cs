namespace Lanternway.Engine;

/// <summary>How a surface mixes with what is behind it.</summary>
enum Blending { None, Over, Add }
