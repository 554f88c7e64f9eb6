/*
 * Writes through Log while a LogFile is open on a folder of its own, then reads the files back.
 * Covered are the change from one run to the next, the blotting out of secrets and the limits on
 * length. A file is read after its LogFile is disposed.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class LogFileTests : GameTest
{
    readonly string _folder = Directory.CreateTempSubdirectory("lanternway-log").FullName;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    string Read(string name = "log.txt") => File.ReadAllText(Path.Combine(_folder, name));

    /// <summary>
    /// The names are what must not be told; longest is the size at which a new file is begun.
    /// </summary>
    LogFile Open(int longest = 1_000_000) => new(_folder, static () => ["anna", "阿遠", "k5/x+7=="], longest);

    [Fact]
    public void A_log_outlives_the_game_and_the_next_one()
    {
        using (Open()) Log.Info("the lantern was lit");
        // Opening again moves the first run's log to log-before.txt.
        using (Open()) Log.Warn("the lantern went out");
        Assert.Matches(@"\n\d\d:\d\d:\d\d\.\d{3} the lantern was lit\r?\n", Read("log-before.txt"));
        Assert.Matches(@"\n\d\d:\d\d:\d\d\.\d{3} \[Warning\] the lantern went out\r?\n", Read());
    }

    [Theory]
    [InlineData("anna came in, with joanna", "*** came in, with joanna")]
    [InlineData("http://wq/api/login/sid/%E9%98%BF%E9%81%A0&tick=3: too late", "http://wq/api/login/sid/***&tick=3: too late")]
    [InlineData("https://wq/add?name=x&token=12 failed", "https://wq/add?*** failed")]
    [InlineData("the ticket k5/x+7== is old", "the ticket *** is old")]
    public void A_log_tells_neither_accounts_nor_what_opens_them(string line, string told)
    {
        using (Open()) Log.Info(line);
        Assert.Contains(told, Read());
    }

    [Fact]
    public void An_endless_text_takes_one_line_of_some_length_and_tells_no_half_of_a_secret()
    {
        // Three million characters, cut short without leaving half a name.
        using (Open()) Log.Info(string.Concat(Enumerable.Repeat("阿遠 ", 1_000_000)));
        Assert.InRange(Read().Length, 5_000, 20_000);
        Assert.DoesNotContain("阿", Read());
    }

    [Fact]
    public void A_fault_in_each_frame_fills_no_disk()
    {
        using (Open(longest: 1000))
            for (var i = 0; i < 500; i++) Log.Info($"fault {i}");
        // Older lines give way, the newest stays.
        Assert.Contains("fault 499", Read());
        Assert.Equal(2, Directory.GetFiles(_folder).Length);
        Assert.All(Directory.GetFiles(_folder), static file => Assert.InRange(new FileInfo(file).Length, 1, 1500));
    }
}
