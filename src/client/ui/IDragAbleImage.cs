namespace Lanternway.Client.UI;

/// <summary>A picture that can be dragged. Scripts import it by name; nothing in the game asks for one.</summary>
public interface IDragAbleImage;
