using System.Numerics;

namespace Lanternway.Content.Maps.Kit;

/// <summary>Characters for signs, written stroke by stroke.</summary>
static class Brush
{
    const float Thick = 0.085f;

    // Places on a square of 100, x to the right and y downward. A stroke that ends in ">" runs out in a point.
    static readonly Dictionary<char, string[]> Strokes = new()
    {
        ['茶'] = ["10,17 90,17", "35,5 35,30", "65,5 65,30", "50,27 36,45 6,60 >", "50,27 65,44 95,59 >", "26,64 74,64", "50,47 50,96", "34,72 20,89 >",
            "66,72 82,89 >"],
        ['酒'] = [.. Water, "33,12 97,12", "39,33 39,97", "39,33 92,33", "92,33 92,97", "55,12 55,34 49,54 >", "75,12 75,50 86,50", "39,70 92,70",
            "39,92 92,92"],
        ['渡'] = [.. Water, "64,2 69,13", "37,19 97,19", "38,19 37,60 25,97 >", "42,36 96,36", "57,26 57,53", "80,26 80,53", "57,53 80,53",
            "47,65 86,65 70,83 38,97 >", "53,68 70,86 97,97 >"],
        ['東'] = ["12,17 88,17", "50,3 50,98", "23,33 23,68", "23,33 77,33", "77,33 77,68", "23,50 77,50", "23,67 77,67", "46,68 30,82 8,93 >",
            "54,68 70,82 93,93 >"],
        ['門'] = ["14,6 14,97", "14,8 42,8", "42,8 42,45", "14,26 42,26", "14,44 42,44", "86,6 86,97", "58,8 86,8", "58,8 58,45", "58,26 86,26", "58,44 86,44"],
    };

    static string[] Water => ["9,8 24,20", "3,33 18,45", "5,94 15,80 26,58 >"];

    /// <summary>Writes on any surface.</summary>
    /// <param name="at">The place of a point of the character: 0 to 1 to the right and upward.</param>
    public static void Write(Workbench bench, char letter, uint color, Func<float, float, Vector3> at)
    {
        bench.Mesh.Color = color;
        foreach (var stroke in Strokes[letter])
        {
            var words = stroke.Split(' ');
            var isPointed = words[^1] == ">";
            var way = words.Take(words.Length - (isPointed ? 1 : 0)).Select(word => word.Split(','))
                .Select(pair => new Vector2(int.Parse(pair[0]) / 100f, 1 - int.Parse(pair[1]) / 100f)).ToArray();
            for (var i = 1; i < way.Length; i++)
            {
                var (from, to) = (way[i - 1], way[i]);
                var along = Vector2.Normalize(to - from);
                var side = new Vector2(along.Y, -along.X) * (Thick / 2);
                // Segments overlap a little, or corners would gape.
                if (i > 1) from -= along * Thick * 0.3f;
                var end = isPointed && i == way.Length - 1 ? 0.25f : 1;
                Vector3 Place(Vector2 p) => at(p.X, p.Y);
                bench.Mesh.Face(Place(from - side), Place(to - side * end), Place(to + side * end), Place(from + side));
            }
        }
    }

    /// <summary>Writes on an upright board that faces -z.</summary>
    public static void Write(Workbench bench, char letter, uint color, Vector3 middle, float size) =>
        Write(bench, letter, color, (u, v) => middle + new Vector3((u - 0.5f) * size, (v - 0.5f) * size, 0));
}
