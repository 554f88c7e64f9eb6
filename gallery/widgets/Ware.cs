/*
 * Holds a fixed table of eight wares that the gallery's lists and item slots draw from. Of and
 * Many pick wares by number, ToTool turns one into an item for a slot, and Show draws its icon.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Something for sale, as the pages' lists show it.</summary>
sealed record Ware(string Icon, string Name, int Price, string About)
{
    static readonly Ware[] Kinds =
    [
        new("blade", "青鋒劍", 360, "河燈匠人所鑄，劍脊上刻著一行小字。"),
        new("lantern", "紙燈籠", 48, "點亮後放入河中，會找到想念你的人。"),
        new("potion_red", "回春散", 25, "苦，但是有效。"),
        new("scroll", "河圖殘卷", 1200, "只剩一半。另一半據說在沼澤深處的廢寺裡，由一盞從未熄滅的燈守著。"),
        new("boots", "踏浪靴", 640, "雨天也不濕腳。"),
        new("ring", "碧玉指環", 880, "對著燈火看，玉裡有一尾游魚。"),
        new("map", "沼澤輿圖", 150, "蘆葦的位置年年都變。"),
        new("fan", "桃花扇", 210, "扇起的風帶著三月的味道。"),
    ];

    /// <summary>
    /// Numbers past the table start over: 8 gives the first ware again, and so does 24. A negative
    /// number fails.
    /// </summary>
    public static Ware Of(int number) => Kinds[number % Kinds.Length];
    public static List<object?> Many(int count) => [.. Enumerable.Range(0, count).Select(Of)];

    /// <summary>The dearer, the finer.</summary>
    public ToolVO ToTool() => new("", 1, 0)
    {
        config = new Dictionary<string, object?> { ["atlas"] = "item1", ["refrence_id"] = Icon },
        color = Price switch { > 1000 => 5, > 800 => 4, > 600 => 3, > 200 => 2, > 100 => 1, _ => 0 },
    };

    /// <summary>Puts the ware's icon into a sprite of any size.</summary>
    public void Show(Sprite sprite, int size)
    {
        (sprite.Atlas, sprite.SpriteName) = (Art.Atlas("item1"), Icon);
        sprite.SetSize(size, size);
    }
}
