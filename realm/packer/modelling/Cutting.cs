using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>Cuts triangles along lines, so that one ground ends and another begins without a blur between them. A line runs where a
/// function is 0; above that one is inside. Neighbours agree on every point of their common edge, or the sky would show there.</summary>
public sealed class Cutting(IReadOnlyList<Func<Vector2, float>> lines)
{
    /// <summary>How often edges are halved near a line, for its bends to look round.</summary>
    const int Rounds = 1;

    readonly Dictionary<Vector2, float>[] _known = [.. lines.Select(static _ => new Dictionary<Vector2, float>())];

    /// <summary>Gives each piece with a bit for every line that it lies in.</summary>
    public void Cut(Vector2 a, Vector2 b, Vector2 c, Action<Vector2, Vector2, Vector2, int> piece)
    {
        Halve(a, b, c, Rounds, (a, b, c) => Part(a, b, c, 0, 0, piece));
    }

    float Value(int line, Vector2 at) => _known[line].TryGetValue(at, out var value) ? value : _known[line][at] = lines[line](at);

    bool IsInside(int line, Vector2 at) => Value(line, at) > 0;

    bool IsBusy(Vector2 a, Vector2 b)
    {
        var middle = (a + b) / 2;
        for (var line = 0; line < lines.Count; line++)
            if (IsInside(line, a) != IsInside(line, middle) || IsInside(line, b) != IsInside(line, middle)) return true;
        return false;
    }

    void Halve(Vector2 a, Vector2 b, Vector2 c, int rounds, Action<Vector2, Vector2, Vector2> part)
    {
        var (ab, bc, ca) = (IsBusy(a, b), IsBusy(b, c), IsBusy(c, a));
        if (rounds == 0 || !(ab || bc || ca))
        {
            part(a, b, c);
            return;
        }
        // Turned so that the cases are few: a-b is halved, and c-a only if all are.
        if (!ab || ca && !bc)
        {
            Halve(b, c, a, rounds, part);
            return;
        }
        var (p, q, r) = ((a + b) / 2, (b + c) / 2, (c + a) / 2);
        void Next(Vector2 a, Vector2 b, Vector2 c) => Halve(a, b, c, rounds - 1, part);
        if (!bc)
        {
            Next(a, p, c);
            Next(p, b, c);
            return;
        }
        Next(p, b, q);
        if (ca)
        {
            Next(a, p, r);
            Next(r, q, c);
            Next(p, q, r);
        }
        else
        {
            Next(a, p, q);
            Next(a, q, c);
        }
    }

    void Part(Vector2 a, Vector2 b, Vector2 c, int line, int sides, Action<Vector2, Vector2, Vector2, int> piece)
    {
        if (line == lines.Count)
        {
            piece(a, b, c, sides);
            return;
        }
        var (atA, atB, atC) = (IsInside(line, a), IsInside(line, b), IsInside(line, c));
        int Side(bool isInside) => sides | (isInside ? 1 << line : 0);
        if (atA == atB && atB == atC) Part(a, b, c, line + 1, Side(atA), piece);
        else if (atB == atC)
        {
            var (p, q) = (Crossing(line, a, b), Crossing(line, a, c));
            Part(a, p, q, line + 1, Side(atA), piece);
            Part(p, b, c, line + 1, Side(atB), piece);
            Part(p, c, q, line + 1, Side(atB), piece);
        }
        else if (atA == atC) Part(b, c, a, line, sides, piece);
        else Part(c, a, b, line, sides, piece);
    }

    /// <summary>Looked for from the same end, whoever asks.</summary>
    Vector2 Crossing(int line, Vector2 a, Vector2 b)
    {
        if ((a.X, a.Y).CompareTo((b.X, b.Y)) > 0) (a, b) = (b, a);
        var (low, high, isInside) = (0f, 1f, IsInside(line, a));
        for (var i = 0; i < 7; i++)
        {
            var middle = (low + high) / 2;
            if (lines[line](Vector2.Lerp(a, b, middle)) > 0 == isInside) low = middle;
            else high = middle;
        }
        // Slivers would only cost.
        return Vector2.Lerp(a, b, Math.Clamp(low, 0.04f, 0.96f));
    }
}
