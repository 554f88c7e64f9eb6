using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>Seconds and dates as the player reads them. The words for the units come from the loaded texts; the numbers
/// of the methods are what scripts know them by.</summary>
public sealed class TimeTransform
{
    const int Minute = 60, Hour = 3600, Day = 86400;
    const int DayWord = 23, HourWord = 24, MinuteWord = 25, SecondWord = 26;

    static readonly TimeTransform Instance = new();

    // Relative ages: below so many seconds, in units of so many seconds (0 for none), with this text.
    static readonly (int Below, int Unit, int Text)[] Ages =
    [
        (1, 0, 100747), (Minute, 0, 100748), (Hour, Minute, 100749), (Day, Hour, 100750), (30 * Day, Day, 100751),
        (90 * Day, 0, 100752), (180 * Day, 0, 100753), (360 * Day, 0, 100754), (int.MaxValue, 0, 100755),
    ];

    public static TimeTransform getInstance() => Instance;

    public string secondFill(int n) => n > 9 ? Num(n) : "0" + Num(n);

    /// <summary>02:05. Below 0, where a count may come for a moment, all clocks show zeros.</summary>
    public string transSeconds5(int s)
    {
        s = Math.Max(0, s);
        return Two(s / Minute % 60) + ":" + Two(s % 60);
    }

    public string transSeconds12(int s) => transSeconds5(s);

    /// <summary>01:02:05, or 02:05 without the hours.</summary>
    public string transSeconds6(int s, bool showHour) => showHour ? Two(Math.Max(0, s) / Hour) + ":" + transSeconds5(s) : transSeconds5(s);

    /// <summary>01:02, hours and minutes.</summary>
    public string transSeconds7(int s) => transSeconds6(s, true)[..^3];

    public string transSeconds9(int s)
    {
        s = Math.Max(0, s);
        return Two(s / Hour) + Word(109908) + Two(s / Minute % 60) + Word(MinuteWord) + Two(s % 60) + Word(SecondWord);
    }

    /// <summary>Days, hours, minutes and seconds in words; parts that are 0 are left out.</summary>
    public string transSeconds1(int s, bool showSecond) => s == 0 ? "0" : Part(ref s, Day, DayWord) + Parts(s, showSecond);

    /// <summary>The same without days.</summary>
    public string transSeconds3(int s, bool showSecond) => s == 0 ? "0" : Parts(s, showSecond);

    static string Parts(int s, bool showSecond) =>
        Part(ref s, Hour, HourWord) + Part(ref s, Minute, MinuteWord) + (showSecond ? Part(ref s, 1, SecondWord) : "");

    static string Part(ref int s, int unit, int word)
    {
        if (s < unit) return "";
        var count = s / unit;
        s %= unit;
        return Num(count) + Word(word);
    }

    /// <summary>The largest unit alone.</summary>
    public string transTimeLeft(int s) => s switch
    {
        0 => "0",
        >= Day => Num(s / Day) + Word(DayWord),
        >= Hour => Num(s / Hour) + Word(HourWord),
        >= Minute => Num(s / Minute) + Word(MinuteWord),
        _ => "0" + Word(MinuteWord),
    };

    /// <summary>A rough remaining time; from eight days up it is "long".</summary>
    public string transSeconds2(long s) => s switch
    {
        0 => "0",
        >= 8 * Day => Word(30),
        >= Day => Num(s / Day) + Word(27),
        >= Hour => Num(s / Hour) + Word(28),
        _ => Word(29),
    };

    public string transSeconds4(long s) => s switch
    {
        0 => "0",
        < Day => transSeconds6((int)s, true),
        _ => Word(49) + Num(s / Day) + Word(DayWord),
    };

    /// <summary>How long ago something was.</summary>
    public string transSeconds14(int s)
    {
        foreach (var (below, unit, text) in Ages)
            if (s < below) return (unit > 0 ? Num(s / unit) : "") + Word(text);
        return Word(Ages[^1].Text);
    }

    public string transSeconds11(int s) => $"{s / Day}天{s / Hour % 24}时{s / Minute % 60}分{s % 60}秒";

    /// <summary>The last minute of the day on which a time of so many seconds ends.</summary>
    public string abortSeconds(int s)
    {
        var end = DateTime.Today + TimeZoneInfo.Local.GetUtcOffset(DateTime.Now) + TimeSpan.FromSeconds(s);
        return end.ToString(Word(41), CultureInfo.InvariantCulture) + " 23" + Word(HourWord) + "59" + Word(MinuteWord);
    }

    public string transSeconds8(ulong unix, string format) => Local((long)unix).ToString(format, CultureInfo.CurrentCulture);
    public string transSeconds13(long unix, string? format) => Local(unix).ToString(format ?? Word(31), CultureInfo.InvariantCulture);

    public string GetNoralTime(string unix) => Written(unix, "yyyy-M-d HH:mm:ss");
    public string GetNoralTime2(string unix) => Written(unix, "yyyy-M-d HH:mm");
    public string GetNoralTime3(string unix) => Written(unix, "yyyy-M-d");

    /// <summary>Leaves out what it shares with today.</summary>
    public string getFormatNormalTime(string unix)
    {
        var (time, now) = (Local(long.Parse(unix, CultureInfo.InvariantCulture)), DateTime.Now);
        var format = now.Year > time.Year ? "yyyy-M-d H:mm:ss"
            : now.Month > time.Month || now.Day > time.Day ? "M-d H:mm:ss"
            : "M-d    H:mm";
        return time.ToString(format, CultureInfo.InvariantCulture);
    }

    public string GetUnix() => Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds).ToString(CultureInfo.InvariantCulture);

    /// <summary>Calendar days between two moments.</summary>
    public double GetDiffDays(long front, long after, int gmt) => (Local(after).Date - Local(front).Date).TotalDays;

    static DateTime Local(long unix) => DateTimeOffset.FromUnixTimeSeconds(unix).LocalDateTime;

    static string Written(string unix, string format) =>
        Local(long.Parse(unix, CultureInfo.InvariantCulture)).ToString(format, CultureInfo.InvariantCulture);

    // The tens, then the units: 7 gives 07.
    static string Two(int n) => Num(n / 10) + Num(n % 10);
    static string Num(long n) => StringCache.getInstance().getNumStr((int)n);
    static string Word(int id) => LanUtil.getValue(id);
}
