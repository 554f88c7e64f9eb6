using Lanternway.Client.Core;
using Lanternway.Client.Resources;
using Lanternway.Engine;
using Lanternway.Packer;
using Xunit;

namespace Lanternway.Tests.Resources;

/// <summary>The client over the tables and texts that the practice realm serves.</summary>
public sealed class PracticeTablesTests : IDisposable
{
    readonly Sandbox _box = new();
    public void Dispose() => _box.Dispose();

    [Fact]
    public void All_of_them_load_and_can_be_read()
    {
        new Publisher(new() { Out = App.DataPath, PackageAll = true, Take = static recipe => recipe.Path.StartsWith("/configs/", StringComparison.Ordinal) }).Publish();
        var tables = ConfigManager.getInstance();
        tables.initCreateRoleConfig();
        Sandbox.Until(() =>
        {
            tables.OnFrame();
            return tables.inited;
        });
        Assert.Empty(_box.Faults);
        foreach (var name in ConfigManager.jsonList.Where(static name => name != "role"))
            Assert.IsType<Dictionary<string, object?>>(tables.getMiniJson(name));
        Assert.NotEqual("31", LanUtil.getValue(31));
        Assert.True(CommonConfig.getBaseSpeed() > 0);
        Assert.True(CommonConfig.getMyHurtColor().W > 0);
        var word = ((string)tables.getMiniJson("subRole")!).Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)[0];
        Assert.True(FilterText.GetInstance().IsInvalid($"x{word}", true, FilterText.ROLE));
    }
}
