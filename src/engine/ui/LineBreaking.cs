namespace Lanternway.Engine;

/// <summary>Where a line may end. Chinese breaks between any two characters, but no line begins with a closing mark or
/// ends with an opening one; other scripts break at blanks and after hyphens.</summary>
static class LineBreaking
{
    const string NeverFirst = "，。、；：？！）》」』】〕〉”’…—～·,.;:?!)]}%‰℃々ー";
    const string NeverLast = "（《「『【〔〈“‘([{$￥";

    public static bool CanBreak(int before, int after)
    {
        if (before is ' ' or '\u3000' or '\t') return after != ' ';
        if (after is ' ' or '\t' || Is(NeverFirst, after) || Is(NeverLast, before)) return false;
        return IsWide(before) || IsWide(after) || before == '-';
    }

    /// <summary>What doesn't stand by itself: blanks, and marks that belong to the letter beside them.</summary>
    public static bool IsMark(int c) => c is ' ' or '\u3000' or '\t' || Is(NeverFirst, c) || Is(NeverLast, c);

    static bool Is(string marks, int character) => character < 0x10000 && marks.Contains((char)character);

    /// <summary>Scripts whose characters stand alone and fill a square.</summary>
    public static bool IsWide(int c) => c is >= 0x2E80 and < 0xD7A4 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFE7 or >= 0x20000 or '…' or '—';
}
