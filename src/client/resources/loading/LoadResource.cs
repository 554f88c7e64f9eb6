/*
 * On start, requests the shared atlases that are still missing and, after a delay, runs load for
 * the configuration and the files fetched ahead. Meanwhile each fixed step drives ConfigManager
 * and the frame timers, so timers such as the waiting cover's timeout count on this component
 * being active.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Keeps the login scene going: timers, configuration, and the files that the game will want next.</summary>
public sealed class LoadResource : Component
{
    const string Holder = "LoadResource";

    // Loaded in this order, and kept for good.
    static readonly (string Name, Func<Atlas?> Get, Action<Atlas?> Set)[] Atlases =
    [
        ("number", static () => MyUISettings.number, static atlas => MyUISettings.number = atlas),
        ("iconantlas1", static () => MyUISettings.atlas1, static atlas => MyUISettings.atlas1 = atlas),
        ("iconantlas2", static () => MyUISettings.atlas2, static atlas => MyUISettings.atlas2 = atlas),
        ("iconantlas3", static () => MyUISettings.atlas3, static atlas => MyUISettings.atlas3 = atlas),
    ];

    protected override void OnStart()
    {
        // An atlas that is already set is skipped, so coming back to this scene doesn't load it
        // again.
        foreach (var (name, get, set) in Atlases)
            if (get() == null) LoadAtlas(name, set);
        CallLater(load, 2);
    }

    static void LoadAtlas(string name, Action<Atlas?> set)
    {
        var url = UrlManager.ModelPath(name, "uiatlas");
        // Serves both a failed load and one that brings no atlas. The url is rejected before the
        // player is asked, and agreeing starts LoadAtlas anew with the same setter.
        void AskAgain()
        {
            LoadManager.getInstance().reject(url);
            RetryPrompt.Ask(name, () => LoadAtlas(name, set));
        }
        LoadManager.getInstance().LoadModuleResource(url, (request, _) =>
        {
            if (LoadManager.getInstance().getResource(request, Holder)?.uiatlas is { } atlas) set(atlas);
            else AskAgain();
        }, failed: _ => AskAgain(), priority: 100);
    }

    protected override void OnFixedStep()
    {
        ConfigManager.getInstance().OnFrame();
        FrameTimerManager.frameHandle();
    }

    /// <summary>Starts the configuration, and has what role creation needs fetched ahead.</summary>
    void load()
    {
        ConfigManager.getInstance().init();
        var loader = LoadManager.getInstance();
        // No callbacks here: nothing is used yet, the loader only holds the files for a while.
        loader.LoadAudio(UrlManager.ModelPath("G_101", "audio"), null, priority: 3, keepTime: 20);
        loader.LoadAudio(UrlManager.ModelPath("G_201", "audio"), null, priority: 3, keepTime: 20);
        loader.LoadScene(UrlManager.ModelPath("chuangjue", "roles"), null, priority: 3, keepTime: 20);
        loader.LoadImg(UrlManager.GetImagesPath("loading/create_role.jpg"), null, priority: 3, keepTime: 20);
    }
}
