using System.Globalization;
using Lanternway.Client.Network;
using Lanternway.Client.Script;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Play;

/// <summary>A line for commands such as "level 5", which the server runs, and buttons that try something in the game.</summary>
public sealed class DebugPanel : Component, ITabbed
{
    const int MostLevel = 1000, MostNumbers = 5, PerRow = 3, CellWidth = 130, CellHeight = 60;

    TextInput _line = null!;

    public void init() { }
    public void dispose() { }
    public bool isCreated() => true;
    public string getTitle() => "调试";
    public string getEnglishTitle() => "tab2";

    protected override void OnStart()
    {
        Node.LocalPosition = new(50, -20, 0);
        _line = UICreate.createInput(Node, -40, 0, 250, 25);
        UICreate.createButton(Node, "发送", 270, -17, 100, 50).onClick = _ => Send(_line.getText());
        // The second one stands for what the scripts of a server may put there; by itself it does nothing.
        (string Caption, Action? Try)[] tries =
        [
            ("指引名字", TryNumber), ("功能开放", null), ("相机工具", Close), ("Lua窗口测试", TryWindow), ("重新加载Lua", EndScripts),
            ("断线重连", ConnectionManager.startReconnect), ("GC", CleanUp), ("FPS", SwitchRate), ("状态", SwitchStatus),
        ];
        for (var i = 0; i < tries.Length; i++)
        {
            var (caption, run) = tries[i];
            var button = UICreate.createButton(Node, caption, 12 + i % PerRow * CellWidth, -100 - i / PerRow * CellHeight, 120, 50, 15);
            button.enable = run != null;
            button.onClick = _ => run?.Invoke();
        }
    }

    /// <summary>The first word is the command, up to five whole numbers follow. Anything else isn't sent.</summary>
    public static void Send(string line)
    {
        if (line.Length == 0) return;
        var words = line.Split(' ');
        var numbers = new int[MostNumbers];
        for (var i = 1; i < words.Length && i <= MostNumbers; i++)
            if (!int.TryParse(words[i], CultureInfo.InvariantCulture, out numbers[i - 1])) return;
        ConnectionManager.getConnection().sendMsg(new Proto11499999
        {
            cmd_name = words[0], param1 = numbers[0], param2 = numbers[1], param3 = numbers[2], param4 = numbers[3], param5 = numbers[4],
        });
    }

    /// <summary>Shows the role at a level that it hasn't reached; larger numbers are tasks for the scripts.</summary>
    void TryNumber()
    {
        if (!int.TryParse(_line.getText(), CultureInfo.InvariantCulture, out var number)) return;
        if (number > MostLevel)
        {
            MsgUtil.callFunc("TaskItemDelete", number);
            return;
        }
        PlayerData.getInstance().data!.lvl = number;
        MsgUtil.callFunc("lvlUp");
    }

    static void Close() => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(ModuleParam.DEBUG));

    /// <summary>Opens or closes a window of the scripts: by its name, with a word for it behind.</summary>
    void TryWindow()
    {
        var words = _line.getText() is { Length: > 0 } line ? line.Split(' ') : ["Lua_FationWindow", "onVipClick"];
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(words[0], data: words.ElementAtOrDefault(1)));
    }

    /// <summary>The game goes on without scripts until they are loaded for the next stay.</summary>
    static void EndScripts()
    {
        LuaManager.instance.reload();
        LuaManager.instance.callCore("initGetInfo");
    }

    static void SwitchStatus()
    {
        if (ShowStatus.Own is { } shown) shown.dispose();
        else _ = new ShowStatus(ContainerUtil.getConainer("mainUI"));
    }

    static void SwitchRate()
    {
        var rate = FpsPanel.getInstance();
        if (FpsPanel.isShow) rate.hide();
        else rate.showWindow();
    }

    static void CleanUp()
    {
        LoadManager.getInstance().onCheckDispose(true);
        Util.ClearMemory();
    }
}
