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

    public static VIPSprite CreateVIPSprite(Node? p, int vipType, float x = 0, float y = 0, int w = 44, int h = 60)
    {
        var badge = new VIPSprite { type = vipType };
        badge.SetSize(w, h);
        return Put(badge, p, "vipSprite", x, y);
    }

    /// <summary>A role's power.</summary>
    public static ZhanliItem createZhanliItem(Node? p, float x = 0, float y = 0, int depth = 1, int value = 0, float scale = 1)
    {
        var power = new ZhanliItem(p);
        power.setDepth(depth);
        power.setLocation(x, y);
        power.setValue(value);
        power.setSacle(scale, scale);
        return power;
    }
}
