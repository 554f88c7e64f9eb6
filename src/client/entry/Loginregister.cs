/*
 * Asks for the account's name and passes it on to the choice of a server. CreateLoginPanel finds
 * or makes the node under "Panel", and OnCreated fills it with the fields, the button and the line
 * for faults. The button and submitting either field all lead to onLogin, which keeps the name,
 * hides the panel and calls ServerProxy.
 */
using Lanternway.Client.Platform;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>The panel in which the player gives an account's name, where no platform knows it. Accounts need no password;
/// what is typed there stays there.</summary>
public sealed class Loginregister : Component
{
    /// <summary>
    /// The name given last is kept under this key and filled in the next time.
    /// </summary>
    const string Stored = "userId";

    InputField _account = null!;
    Label _error = null!;
    Sprite _ribbon = null!;

    /// <summary>The pictures of all the login's panels.</summary>
    public static Atlas? atlas { get; set; }

    /// <summary>Shows the panel, and makes it when it isn't there yet.</summary>
    public static void CreateLoginPanel()
    {
        if (Scenes.Find("Panel") is not { } parent) return;
        var node = parent.Find("LoginPanel");
        if (node == null)
        {
            // Made hidden, because Motion takes an active node for one already shown and would let
            // it appear without moving.
            node = new("LoginPanel", parent) { Active = false };
            node.Add<Loginregister>();
        }
        Motion.Come(node);
    }

    protected override void OnCreated()
    {
        var panel = Node.Add<Panel>();
        (panel.QueueMode, panel.StartQueue) = (PanelQueue.StartAt, 100);
        var sheet = new Sheet(Node, atlas);
        sheet.Sprite("login_bg0", 0, -150);
        _account = sheet.Field("LoginID", -187, -123, 220, 32, 22);
        (_account.Placeholder, _account.Value, _account.ByteLimit) = (EntryTexts.Account, StoredSettings.Text(Stored), 1000);
        _account.Submitted = _ => onLogin(Node);
        // A fault goes away as soon as the player changes the name.
        _account.Changed = _ => Say("");
        var password = sheet.Field("LoginPwd", -187, -178, 220, 32, 22);
        (password.Placeholder, password.Type, password.ByteLimit) = (EntryTexts.Password, InputType.Password, 1000);
        password.Submitted = _ => onLogin(Node);
        (_account.Next, password.Next) = (password, _account);
        sheet.Button("login_btn", 167, -148, onLogin);
        _ribbon = sheet.Sprite("bagua_di", 0, -258);
        _error = sheet.Text("", 0, -258, 22, new(1, 0.72f, 0.6f, 1), hasOutline: true);
        Say("");
    }

    /// <summary>
    /// An empty text hides the ribbon as well, so no bare strip is left behind the label.
    /// </summary>
    void Say(string fault)
    {
        _error.Text = fault;
        _ribbon.Enabled = fault.Length > 0;
    }

    void onLogin(Node _)
    {
        AudioUtil.playBeginClickBtnSound();
        // Blanks around the name don't count, so a name of blanks only is refused like an empty
        // one and the panel stays.
        var account = _account.Value.Trim();
        if (account.Length == 0)
        {
            Say(Lang.getValue(107484));
            return;
        }
        StoredSettings.Set(Stored, account);
        // Must be set before ServerProxy goes on, since Net sends it as the account when it logs
        // in.
        ServerConfig.userID = account;
        SDKPlatform.analytical(null);
        // Also turns off the panel's colliders at once, so the button can't be pressed again while
        // it fades.
        Motion.Go(Node);
        ServerProxy.Current?.paltformLoginBack();
    }
}
