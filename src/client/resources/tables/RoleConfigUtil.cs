using System.Globalization;
using System.Numerics;

namespace Lanternway.Client.Resources;

/// <summary>The tables that live with the scripts, and what they say of the models that a role wears.</summary>
public static class RoleConfigUtil
{
    const string Spine = "root/root_zhixing/Bip001/Bip001 Pelvis/Bip001 Spine";
    const string Hand = "Bip001 Neck/Bip001 R Clavicle/Bip001 R UpperArm/Bip001 R Forearm/Bip001 R Hand/";
    const string Ground = "root_renwu/mount_point001";

    /// <summary>Bones by path: a pet's weapon, a weapon on the back, one in the hand.</summary>
    public const string pet_weapon_path = "root/root_renwu/Bip001/Bip001 Pelvis/Bip001 Spine/Bip001 Spine1/" + Hand + "Bone019",
        weapon_back = Spine + "/Bip001 Spine1/Bone028",
        weapon_hand = Spine + "/Bip001 Spine1/" + Hand + "Bone026";

    static readonly Dictionary<string, IFields?> Tables = [];

    /// <summary>Gets a table from the scripts; null while none run.</summary>
    public static Func<string, IFields?>? AskScripts { get; set; }

    /// <summary>A script's table by name; null when the scripts have none. It is asked for once.</summary>
    public static IFields? getConfig(string name)
    {
        if (Tables.TryGetValue(name, out var table)) return table;
        // Before the scripts run there is no answer to keep.
        return AskScripts == null ? null : Tables[name] = AskScripts(name);
    }

    /// <summary>Has every table asked for anew.</summary>
    public static void clear() => Tables.Clear();

    static object? Row(string table, int id) => JsonUtil.getMiniObject(getConfig(table), id.ToString(CultureInfo.InvariantCulture));

    /// <summary>The model entry of something worn. Ids from 1000 are fashion; mounts and pets grow a stage every ten ids.</summary>
    /// <param name="type">One of the TYPE_ numbers of <see cref="RoleDefine"/>.</param>
    public static object? getModeObj(int type, int id)
    {
        if (id >= 1000) return Row(RoleDefine.FASHION, id);
        var grows = type is RoleDefine.TYPE_MOUNT or RoleDefine.TYPE_PET or RoleDefine.TYPE_PET_MOUNT or RoleDefine.TYPE_PET_WEAPON;
        var stage = grows ? (id + 9) / 10 - 1 : 0;
        return JsonUtil.getMiniObject(Row("entry_style", type), $"stage.{stage}");
    }

    public static string? getModel(int type, int id) => JsonUtil.getString(getModeObj(type, id), "figure_id");
    public static string? getModel(string table, int id, int gender) => JsonUtil.getString(Row(table, id), "figure_id");
    public static object? getModelSrc(string table, int id, int gender) => JsonUtil.getMiniObject(Row(table, id), "model_src");

    /// <summary>The point of a text such as "1.5,2,3"; what is missing counts 0.</summary>
    public static Vector3 getVector(string? text)
    {
        var parts = (text ?? "").Split(',');
        return new(Part(0), Part(1), Part(2));

        float Part(int i) => i < parts.Length && float.TryParse(parts[i], CultureInfo.InvariantCulture, out var value) ? value : 0;
    }

    // ---- bones that parts hang on

    public static string getMountPoint(int id) =>
        JsonUtil.getString(Row(RoleDefine.FASHION, id), "hung_point") is { Length: > 0 } point ? point : Ground;
    public static string getNamePoint(int id) => Ground;
    public static string getWingPoint(int id) => Spine;
    public static string getPetWeaponPoint(int id) => pet_weapon_path;
    public static string getWeaponPoint(int id, int type) => type == 1 ? weapon_back : weapon_hand;
}
