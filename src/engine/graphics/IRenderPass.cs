namespace Lanternway.Engine;

/// <summary>One kind of drawing that every camera does: the world, then the widgets.</summary>
interface IRenderPass
{
    void Draw(Camera camera);
}
