/*
 * Gives the text that a style has under a key, such as the sprite for its downSkin. Table holds
 * the built-in styles, and init parses it once into dicCss, with one entry for each pair of style
 * and key. push, getValue and Find all call init first, so no caller has to. getValue is for keys
 * that a style must have, while Find answers null for a missing one, which lets TabButton fall
 * back to a grey look. The parser adds its entries through push, just as callers do.
 */
namespace Lanternway.Client.UI;

/// <summary>Which sprite a kind of button, box, bar or tab shows in each of its states.</summary>
public static class Style
{
    public const string FIX_CLONE = ".";

    /// <summary>
    /// The order is part of the table's format: the first word after a style's name goes to upSkin,
    /// the fifth to selectedUpSkin. Moving a state here would hand its sprites to another one in
    /// the whole table.
    /// </summary>
    static readonly string[] States = ["upSkin", "downSkin", "disabledSkin", "overSkin", "selectedUpSkin"];

    // A style a line: the sprites of the states above in their order, "-" for none, and what else it has by name.
    const string Table = """
        Button Button_defaultImage Button_defaultImage button_enabled1 Button_defaultImage Button_defaultImage
        Button1 Button1_defaultImage Button1_defaultImage button_enabled1 Button1_defaultImage Button1_defaultImage
        Button_yellow Button3_defaultImage Button3_defaultImage button_enabled2 Button3_defaultImage Button3_defaultImage
        Button_red Button4_defaultImage Button4_defaultImage button_enabled2 Button4_defaultImage Button4_defaultImage
        Button_1 Button7_defaultImage Button7_defaultImage button_enabled2 Button7_defaultImage Button7_defaultImage
        Button_2 Button4_defaultImage Button4_defaultImage button_enabled2 Button4_defaultImage Button4_defaultImage
        Button_bourse_yellow button_yellow button_yellow button_enabled2 button_yellow button_yellow
        Button_bourse_blue button_blue button_blue button_enabled2 button_blue button_blue
        Button_orange Button5_defaultImage Button5_defaultImage button_enabled3 Button5_defaultImage Button5_defaultImage
        Button_blue Button6_defaultImage Button6_defaultImage button_enabled3 Button6_defaultImage Button6_defaultImage
        Button_zhu_renwu button_zhu_renwu button_zhu_renwu button_enabled3 button_zhu_renwu button_zhu_renwu
        ButtonEquip chatInput chatInput chatInput chatInput chatInput
        TabButton tabUpSkin=tab_normal tabDownSkin=tab_selected
        Button_login btnBlue_bg btnGreen_bg btnGreen_bg btnGreen_bg btnGreen_bg
        ButtonSwitch buttonListNormal buttonListNormal buttonListNormal buttonListNormal buttonListSelected
        ButtonRedSwitch buttonRedListNormal buttonRedListNormal buttonRedListNormal buttonRedListNormal buttonListSelected
        ButtonPetGrowUp petPromote petPromotePress petPromoteDisable petPromote petPromote
        ButtonDot dot_not_select dot_not_select - dot_not_select green_dot_select
        ButtonTask task_btn_icon2 task_btn_icon2 task_btn_icon2 task_btn_icon2 task_btn_icon2
        closeButton close_up close_press - close_up
        closeBtn closebtn_up closebtn_press - closebtn_up
        skipButton skip1 skip2 - skip1
        moneyLabel gold=money_3 copper=money_1 bindgold=money_2 bindcopper=money_0
        ToggleButton TabbedPane_top_tab_defaultImage TabbedPane_top_tab_pressedImage - TabbedPane_top_tab_rolloverImage selectedSkin=TabbedPane_top_tab_pressedImage
        TabbedPane Button_defaultImage Button_pressedImage - Button_defaultImage tabGap=5 contentRoundImage=defaultBaseboard2 selectedSkin=Button_pressedImage
        CheckBox CheckBox_defaultImage CheckBox_pressedImage CheckBox_disabledImage CheckBox_rolloverImage CheckBox_selectedImage selectedDownSkin=CheckBox_pressedSelectedImage selectedOverSkin=CheckBox_rolloverSelectedImage selectedDisabledSkin=CheckBox_disabledSelectedImage
        CheckDots normal=btnDotNormal selected=btnDotSelected
        RadioButton btnDotNormal - - - btnDotSelected
        ProgressBar trackSkin=ExpBar_bg barSkin=expBar_fg
        ProgressBar2 trackSkin=caiji_k barSkin=progressBar_fg
        ProgressBar3 trackSkin=enemyHp1_Bg barSkin=enemyHp1_Fg
        ProgressBar4 trackSkin=x_xuetiaod barSkin=expBar_fg_green
        ProgressBar5 trackSkin=x_xuetiaod barSkin=expBar_fg
        ProgressBar6 trackSkin=ExpBar_bg barSkin=expBar_fg_green
        ProgressBar_kapai trackSkin=x_xuetiaod barSkin=expBar_fg_yellow
        ProgressBar_huanxing trackSkin=ExpBar_bg barSkin=ExpBar_fg_huanxing
        CustomProgressBarBg trackSkin=customprogressBar_bg1 barSkin=progressBar_fg2
        ProgressBarGreen trackSkin=progressBar_bg1 barSkin=progressBar_fg2
        ProgressBarHp trackSkin=progressBar_bg2 barSkin=progressBar_fg4
        ProgressBarEnergy trackSkin=progressBar_bg2 barSkin=progressBar_fg5
        ProgressBarExp trackSkin=progressBar_bg2 barSkin=progressBar_fg6
        ProgressBarGreenFac FacSkin=ProgressBarGreen
        ProgressBarRedFac FacSkin=ProgressBarRed
        ComboBox inputSkin=ComboBox_defaultImage listSkin=alert_bg
        TextInput ComboBox_defaultImage - ComboBox_defaultImage count=dikaung2
        NumberInput numberIcon numberIcon - numberIcon
        openboxBtn openBoxIntroormal openBoxIntroormal openBoxIntroormal openBoxIntroormal openBoxIntroSeleted
        """;

    /// <summary>
    /// Null until first use. The keys are those of getKey, and upper and lower case differ in them.
    /// </summary>
    static Dictionary<string, string>? dicCss;

    public static void init()
    {
        if (dicCss != null) return;
        // Must be set before the rows are read: push calls init again, and only a dictionary that
        // is already there makes that inner call return. Filling a local one first would recurse
        // without end.
        dicCss = [];
        foreach (var line in Table.Split('\n'))
        {
            // The first word is the style. The row of closeButton gives close_up for upSkin,
            // close_press for downSkin, nothing for disabledSkin and close_up for overSkin.
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            for (var i = 1; i < words.Length; i++)
            {
                // Leaves no entry, so getValue throws for that state and Find gives null. The word
                // still takes up its place, which keeps the next sprite on its own state.
                if (words[i] == "-") continue;
                var cut = words[i].IndexOf('=');
                // The place counts all words before it, named ones too, so plain sprites have to
                // stand before the named values, and there can be five at most. In the row of
                // TextInput the fourth word, count=dikaung2, is stored under count and not under
                // overSkin.
                if (cut < 0) push(words[0], States[i - 1], words[i]);
                else push(words[0], words[i][..cut], words[i][(cut + 1)..]);
            }
        }
    }

    /// <summary>
    /// Button and upSkin become "Button.upSkin". Storing and looking up both go through here, so
    /// the form can change in this one place.
    /// </summary>
    public static string getKey(string name, string key) => name + FIX_CLONE + key;

    /// <exception cref="ArgumentException">The style has that key already.</exception>
    public static void push(string name, string key, string val)
    {
        init();
        // Add refuses what an indexer would overwrite: pushing upSkin for Button throws, since the
        // table has it. A pair that stands twice in the table fails the same way, at the first use
        // of the class.
        dicCss!.Add(getKey(name, key), val);
    }

    /// <exception cref="KeyNotFoundException">The style has no such key.</exception>
    public static string getValue(string name, string key)
    {
        init();
        return dicCss![getKey(name, key)];
    }

    /// <summary>The same for keys that a style may lack; null then.</summary>
    internal static string? Find(string name, string key)
    {
        init();
        // TabButton has only tabUpSkin and tabDownSkin in the table, so asking for its
        // disabledSkin gives null.
        return dicCss!.GetValueOrDefault(getKey(name, key));
    }
}
