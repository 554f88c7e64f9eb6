using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>The scene between the update and the world. Its panels lie over one picture, and the node "Panel" leads from
/// one to the next.</summary>
public static class LoginScene
{
    public const string Name = "GameLogin";

    public static void Define() => Scenes.Define(Name, static _ => Build());

    internal static void Build()
    {
        MapConfig.updateScreen();
        // Wipes the window before anything else is drawn.
        var ground = new Node("ground").Add<Camera>();
        (ground.IsFlat, ground.Layers, ground.Clear, ground.Depth) = (true, 0, CameraClear.Color, -10);

        var root = UIRoot.Make(depth: 3);
        new Node("background", root.Node).Add<LoginBackground>();
        var panel = new Node("Panel", root.Node);
        var proxy = new ServerProxy
        {
            Servers = new Node("serverListpanel2", panel) { Active = false }.Add<ServerList>(),
            Roles = new Node("rolePanel", panel) { Active = false }.Add<CreateRole>(),
        };
        panel.Add(proxy);
        // Loaded while the player is still busy with account and server.
        new Node("role stage").Add<CreateRoleModel>();
        new Node("StartPanel", root.Node).Add<StartPanel>();
        // Notices come here.
        _ = new Node("window", root.Node);
    }
}
