using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Pictures that are loaded when they are wanted.</summary>
public static partial class UICreate
{
    /// <summary>A whole picture file; a size of 0 stands for its own.</summary>
    public static SimpleBg createSimpleBg(Node? p, string url = "", float x = 0, float y = 0, int w = 0, int h = 0, float z = 0)
    {
        var picture = new SimpleBg { Url = url };
        picture.setSize(w, h);
        return Put(picture, p, "bg", x, y, z);
    }

    /// <summary>A sprite of an atlas; a size of 1 by 1 stands for its own.</summary>
    public static UIAtlasSimpleBg createUIAtlasSimpleBg(Node? p, string url = "", float x = 0, float y = 0, int w = 1, int h = 1, float z = 0)
    {
        var picture = new UIAtlasSimpleBg { Url = url };
        picture.setSize(w, h);
        return Put(picture, p, "bg", x, y, z);
    }
}
