/*
 * Packs four small tables into a sandbox, lets ConfigManager load them, and reads rewards,
 * experience, talk and type names back through TaskConfig. The constructor waits until the tables
 * are in, because the test asks for them at once. The player's data is parsed after that and
 * supplies the level by which player_level is looked up.
 */
using Lanternway.Proto;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Hud;

/// <summary>What the tables tell of tasks.</summary>
public sealed class TaskTests : IDisposable
{
    readonly Sandbox _box = new();

    public TaskTests()
    {
        _box.Put("/configs/lang.data", Sandbox.Gzip("100303=daily\n100309=river"));
        _box.Put("/configs/files.data", Sandbox.Gzip("entry_task,player_level"));
        _box.Put("/configs/entry_task.lua", """
            { "7": { "task_type": 3, "award": { "award_id": 70 }, "accept": { "1": { "words": "go" }, "2": { "words": "now" } } },
              "8": { "task_type": 1, "award": { "award_id": 80 } } }
            """);
        _box.Put("/configs/player_level.lua", """{ "35": { "routine_ext_award": 9, "daliy_routine_exp": 1200, "league_routine_exp": 1 } }""");
        ConfigManager.getInstance().init();
        Sandbox.Until(static () =>
        {
            ConfigManager.getInstance().OnFrame();
            return ConfigManager.getInstance().inited;
        });
        PlayerData.getInstance().parsePlayerData(new Proto80400101 { role_id = 1, level = 35, career = 101 }.Serialize());
    }

    public void Dispose() => _box.Dispose();

    [Fact]
    public void A_task_that_comes_again_brings_more_to_higher_roles()
    {
        // Both tasks are read at level 35. Task 7 has type 3 and gains 9 and 1200 from
        // player_level besides its own award 70; task 8 has type 1 and keeps just its 80.
        Assert.Equal((70, 9, 1200), (TaskConfig.getRewardIdByTaskId("7"), TaskConfig.getExtraRewardIdByTaskId("7"), TaskConfig.getExpByTaskId("7").counts));
        Assert.Equal((80, 0, 0), (TaskConfig.getRewardIdByTaskId("8"), TaskConfig.getExtraRewardIdByTaskId("8"), TaskConfig.getExpByTaskId("8").counts));
        // Talk steps count from 1: step 2 says "now", while step 3 and the unknown task 9 give
        // null instead of throwing.
        Assert.Equal(("now", null, null), (TaskConfig.getTalk("7", "accept", 2, "words"), TaskConfig.getTalk("7", "accept", 3, "words"), TaskConfig.getObject("9")));
        Assert.Equal(("daily", "river", ""), (TaskConfig.getTypeName(TaskConfig.ROUTINE), TaskConfig.getTypeName(TaskConfig.TH), TaskConfig.getTypeName(11)));
        Assert.Equal([1, 2, 7, 3, 4, 10, 5, 6, 8, 9], TaskConfig.dicTaskSort.OrderBy(static place => place.Value).Select(static place => place.Key));
    }
}
