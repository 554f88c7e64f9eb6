using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class StoredSettingsTests
{
    [Theory]
    [InlineData("", "none")]
    [InlineData("[7]", "none")]
    [InlineData("""{ "name": null }""", "none")]
    [InlineData("""{ "name": "anna", "age": null }""", "anna")]
    public void A_damaged_file_gives_what_it_can(string text, string name)
    {
        var before = App.PersistentPath;
        var folder = Directory.CreateTempSubdirectory("settings").FullName;
        App.PersistentPath = folder;
        try
        {
            File.WriteAllText(Path.Combine(folder, "settings.json"), text);
            Assert.Equal(name, StoredSettings.Text("name", "none"));
            StoredSettings.Set("name", "beth");
            StoredSettings.Flush();
            Assert.Contains("beth", File.ReadAllText(Path.Combine(folder, "settings.json")), StringComparison.Ordinal);
        }
        finally
        {
            App.PersistentPath = before;
            Directory.Delete(folder, recursive: true);
        }
    }
}
