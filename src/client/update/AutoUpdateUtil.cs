namespace Lanternway.Client.Update;

/// <summary>What is known of the resource files and their versions, before play and during play.</summary>
public static class AutoUpdateUtil
{
    /// <summary>The files that lie in the resource root, by path.</summary>
    public static readonly Dictionary<string, AutoUpdateVo> allFilesDic = [];

    /// <summary>The files that came with the program.</summary>
    public static readonly Dictionary<string, AutoUpdateVo> allFilesInlayDic = [];

    /// <summary>The files with an unpacked copy.</summary>
    public static readonly Dictionary<string, bool> allFilesUnzipDic = [];

    /// <summary>The module packs' files that had to be fetched when their list was read.</summary>
    public static readonly Dictionary<string, AutoUpdateVo> modelUpdateListDic = [];

    /// <summary>-1 until the server has told it.</summary>
    public static long versionResourceServer = -1;

    /// <summary>Records a file as stored in the resource root.</summary>
    public static void addFileToLocalDic(AutoUpdateVo? record)
    {
        if (record == null) return;
        record.isSave = true;
        allFilesDic[record.file] = record;
    }

    public static void addFileToInlayDic(AutoUpdateVo? record)
    {
        if (record != null) allFilesInlayDic[record.file] = record;
    }
}
