namespace Lanternway.Engine;

/// <summary>How a surface mixes with what is behind it. A hole isn't seen: widgets that come after it leave its shape out.</summary>
enum Blending { None, Over, Add, Hole }
