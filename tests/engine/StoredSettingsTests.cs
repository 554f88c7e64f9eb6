/*
 * Checks what StoredSettings makes of a damaged file and how it keeps the file small. Both tests
 * run inside With, which points App.PersistentPath to a new folder with the given settings.json
 * and undoes this even when an assertion fails. StoredSettings is static, so the tests rely on it
 * to read anew when the path changes.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class StoredSettingsTests
{
    /// <summary>
    /// The cases are no JSON, JSON that is no object, a null where text is wanted, and a null
    /// beside a good value, which must not cost that value. After each of them a new value must
    /// still reach the file.
    /// </summary>
    [Theory]
    [InlineData("", "none")]
    [InlineData("[7]", "none")]
    [InlineData("""{ "name": null }""", "none")]
    [InlineData("""{ "name": "anna", "age": null }""", "anna")]
    public void A_damaged_file_gives_what_it_can(string text, string name) => With(text, file =>
    {
        Assert.Equal(name, StoredSettings.Text("name", "none"));
        StoredSettings.Set("name", "beth");
        StoredSettings.Flush();
        Assert.Contains("beth", File.ReadAllText(file), StringComparison.Ordinal);
    });

    [Fact]
    public void Settings_stay_short_enough_for_every_start_to_read() => With($$"""{ "old": "{{new string('x', 2_000_000)}}" }""", file =>
    {
        Assert.Equal(2_000_000, StoredSettings.Text("old").Length);
        // This first name is set while old still fills 2,000,000 letters; it is set again once old
        // is short, and that later value is the one checked.
        StoredSettings.Set("name", "anna");
        StoredSettings.Set("old", "short");
        StoredSettings.Set("name", "beth");
        // Nine values of 400,000 letters would make 3,600,000. The range below fits exactly two of
        // them, and the short settings must outlast the rest.
        for (var i = 0; i < 9; i++) StoredSettings.Set($"large{i}", new string('x', 400_000));
        StoredSettings.Flush();
        Assert.Equal(("short", "beth"), (StoredSettings.Text("old"), StoredSettings.Text("name")));
        Assert.InRange(new FileInfo(file).Length, 800_000, 1_000_000);
    });

    static void With(string text, Action<string> look)
    {
        var before = App.PersistentPath;
        var folder = Directory.CreateTempSubdirectory("settings").FullName;
        App.PersistentPath = folder;
        try
        {
            var file = Path.Combine(folder, "settings.json");
            File.WriteAllText(file, text);
            look(file);
        }
        finally
        {
            App.PersistentPath = before;
            Directory.Delete(folder, recursive: true);
        }
    }
}
