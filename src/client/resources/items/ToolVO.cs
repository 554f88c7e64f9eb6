using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>A stack with the columns of its item's row. A missing row or column reads as 0 or as no text.</summary>
public class ToolVO : ToolBaseVO
{
    int _color;

    public ToolVO(string id, int counts, int bind) : base(id, counts, bind)
    {
        config = PackConfig.getItemConfig(id);
        if (config == null && id is not ("" or "0")) Log.Error("no item config " + id);
    }

    public ToolVO(string id, long counts, int bind) : this(id, 0, bind) => this.counts = lcounts = counts;

    /// <summary>The item's row, as it was when the stack was made.</summary>
    public object? config { get; set; }

    protected int Int(string column) => JsonUtil.getInt(config, column);
    protected string? Text(string column) => JsonUtil.getString(config, column);

    public string? name => Text("name");
    public int equip_upgrade => Int("equip_upgrade");
    public int effect => Int("effect");
    public int goldPrice => Int("gold_price.0");
    public string? sysPrice => Text("sys_price");

    /// <summary>1 equipment, 2 usable.</summary>
    public int type => Int("type_id");
    public int sub_type => Int("sub_type");
    public bool can_batch => Int("can_batch") == 1;
    public string? outputDes => Text("outputDes");
    public int use_lvl => Int("need_level");
    public int can_sell => Int("can_sell");
    public int enter_bag_type => Int("enter_bag_type");
    public int overlap => Int("overlap");
    public int cannotDestroy => Int("cannotDestroy");
    public object? effect_prop => JsonUtil.getMiniObject(config, "effect_prop");
    public bool can_use => Int("can_use") == 1;
    public int sell_price => Int("sell_price");
    public string? type_name => Text("type_name");
    public int propert1 => Int("propert1");

    // For the scripts, which keep them on the stack.
    public bool isNew { get; set; }
    public long timeOut { get; set; }
    public object? OtherData { get; set; }

    /// <summary>Its icon glows in the item's colour.</summary>
    public bool IsEffect { get; set; }

    public virtual int force { get; set; }

    /// <summary>0 to 6. Setting it to anything but 0 replaces the row's.</summary>
    public int color { get => OwnColor; set => _color = value; }

    private protected virtual int OwnColor => _color != 0 ? _color : Int("color");

    /// <summary>The markup's colour. Servers and tables may send numbers that have none.</summary>
    internal string Hex(string[] colors) => colors[color >= 0 && color < colors.Length ? color : 0];

    public string colorName => $"[{Hex(ToolUtil.NameColors)}]{name}[-]";

    /// <summary>The icon's path.</summary>
    public string url => UrlManager.ModuleAtlasPath(Text("atlas") ?? "item1", Text("refrence_id") ?? id, "uiatlas");

    public string des => ToolUtil.des(id);

    /// <summary>The two digits at the end of a ten-digit id; 0 when there are none.</summary>
    public int posLast2 => id.Length >= 10 && int.TryParse(id.AsSpan(8, 2), NumberStyles.None, CultureInfo.InvariantCulture, out var last) ? last : 0;

    public string getIdPos(int start, int len) => id.Substring(start, len);
}
