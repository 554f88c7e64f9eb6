namespace Lanternway.Client.UI;

/// <summary>How the numbers that fly up over creatures look: by whose they are, and by the kind of hit (0 to 7).</summary>
public static class TextTweenDefine
{
    // Whose text it is.
    public const int OTHER_SOURCE = 1, PET_SOURCE = 2, MY_SOURCE = 3, FQ_SOURCE = 3, EXP_SOURCE = 5, HUDUN_SOURCE = 6;

    // Kinds of hits.
    public const int HIT = 1, MISS = 2, HEAL = 3, CRITICAL = 4, HEART = 5, REFLECTED = 6, POISON = 7;

    /// <summary>The word beside the number, for all and for hits of the own pet.</summary>
    public static readonly string[] spriteType = ["", "mingzhong", "miss", "", "baoji_1", "huixin", "fantan", "zhongdu"],
        spriteType_pet = ["", "mingzhong", "miss", "", "baoji_2", "huixin", "fantan", "zhongdu"];

    /// <summary>The word before what the own role has learned.</summary>
    public const string Experience = "jingyan";

    /// <summary>What the digits' names begin with: over the own role, in hits of the own pet, and everywhere else.</summary>
    public static readonly string[] spriteAttType_My = ["", "", "", "g_", "", "", "", ""], spriteAttType_Pet = ["p_"],
        spriteAttType = ["", "y_", "y_", "y_", "y_", "y_", "y_", ""];

    public static readonly int[] spriteAttWidth = [24, 20, 20, 20, 20, 20, 20, 20];
}
