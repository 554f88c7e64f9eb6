/*
 * Publishes chosen folders of the practice realm into the sandbox's package and lets the client
 * load them as it would in play. One test goes through the login scene and its loader component,
 * the other calls the table manager directly. Both pump the loader with Sandbox.Until, since
 * loading is spread over frames, and then look at the logged faults.
 */
using Lanternway.Engine;
using Lanternway.Packer;
using Xunit;

namespace Lanternway.Tests.Resources;

/// <summary>The client over the tables, texts and atlases that the practice realm serves.</summary>
public sealed class PracticeTablesTests : IDisposable
{
    readonly Sandbox _box = new();
    public void Dispose() => _box.Dispose();

    /// <summary>
    /// Only recipes whose path starts with one of the given folders are packed, compared ordinally.
    /// It has to run after the sandbox has set App.DataPath, which is where the output goes.
    /// </summary>
    static void Publish(params string[] folders) =>
        new Publisher(new() { Out = App.DataPath, PackageAll = true,
            Take = recipe => folders.Any(folder => recipe.Path.StartsWith(folder, StringComparison.Ordinal)) }).Publish();

    [Fact]
    public void The_login_scene_brings_in_pictures_and_tables()
    {
        Publish("/configs/", "/uiatlas/iconantlas", "/uiatlas/number");
        new Node("scene").Add<LoadResource>();
        var steps = 0;
        // Counts timer calls while the pictures and tables load. At least 60 must have come by the
        // end, so the game's clock runs on during the load.
        FrameTimerManager.getInstance().add("count", 0, 0, () => steps++);
        Sandbox.Until(() =>
        {
            Loop.Tick(1);
            return ConfigManager.getInstance().inited && Array.TrueForAll([MyUISettings.atlas1, MyUISettings.atlas2, MyUISettings.atlas3, MyUISettings.number],
                static atlas => atlas != null);
        });
        Assert.NotNull(MyUISettings.atlas1!.Get("black_bg"));
        Assert.True(steps >= 60);
        // A forced clean-up must spare the texture of an atlas that is still held.
        LoadManager.getInstance().onCheckDispose(true);
        Assert.True(MyUISettings.atlas1.Texture.Exists());
        Assert.DoesNotContain(_box.Faults, static line => line.Contains("/configs/") || line.Contains("/uiatlas/"));
    }

    [Fact]
    public void All_tables_load_and_can_be_read()
    {
        Publish("/configs/");
        var tables = ConfigManager.getInstance();
        tables.initCreateRoleConfig();
        Sandbox.Until(() =>
        {
            // No scene ticks the manager here, so the wait has to drive its OnFrame itself.
            tables.OnFrame();
            return tables.inited;
        });
        Assert.Empty(_box.Faults);
        foreach (var name in ConfigManager.jsonList.Where(static name => name != "role"))
            Assert.IsType<Dictionary<string, object?>>(tables.getMiniJson(name));
        // An id without a text comes back as its own digits, so any other answer shows that the
        // text table was loaded.
        Assert.NotEqual("31", LanUtil.getValue(31));
        Assert.True(CommonConfig.getBaseSpeed() > 0);
        Assert.True(CommonConfig.getMyHurtColor().W > 0);
        // The subRole table is plain text, not a dictionary. Its first word is put behind an x, so
        // the filter has to find it inside a longer name as well.
        var word = ((string)tables.getMiniJson("subRole")!).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)[0];
        Assert.True(FilterText.GetInstance().IsInvalid($"x{word}", true, FilterText.ROLE));
    }
}
