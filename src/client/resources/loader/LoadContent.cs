using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Makes a result of the bytes that arrived, and keeps a listed file for the next time. Any thread can do it: nobody
/// else holds what it changes.</summary>
/// <param name="record">A listed file that is to be stored.</param>
/// <param name="stored">What the file was when it was stored.</param>
sealed class LoadContent(string url, LoadFileType fileType, byte[] bytes, AutoUpdateVo? record, AutoUpdateVo? stored)
{
    public LoadParam Result { get; } = fileType == LoadFileType.BUNDLE ? new BundleLoadParam(url, fileType) : new LoadParam(url, fileType);

    /// <summary>Why the file counts as not loaded. A damaged one counts as loaded, and gives an empty result.</summary>
    public string? Fault { get; private set; }

    /// <summary>A listed file that now lies in the resource root.</summary>
    public bool IsStored { get; private set; }

    public bool IsStorageAtFault { get; private set; }

    public bool IsHeavy => record != null || fileType is not (LoadFileType.TXT or LoadFileType.LUA or LoadFileType.JSON or LoadFileType.BINARY);

    public LoadContent Read()
    {
        try
        {
            if (record != null) Store(record);
            else if (stored != null && !SafeFiles.Matches(bytes, stored.size, stored.md5)) Fault = "it has changed since it was stored";
            if (Fault == null) Fill(bytes);
        }
        catch (Exception e)
        {
            Log.Error($"{url} exception: {e.Message}");
        }
        return this;
    }

    void Store(AutoUpdateVo listed)
    {
        if (!SafeFiles.Matches(bytes, listed.size, listed.md5)) Fault = "it is not what the file list announces";
        else if (SafeFiles.Below(UrlManager.getLocalResourcePath(), listed.file) is not { } path) Fault = $"{listed.file} leaves the resource folder";
        else IsStorageAtFault = !(IsStored = SafeFiles.Write(path, bytes));
        if (IsStorageAtFault && fileType == LoadFileType.BACK_B) Fault = "it can't be stored";
    }

    void Fill(byte[] file)
    {
        switch (fileType)
        {
            case LoadFileType.IMG or LoadFileType.MAP: Result.texture2d = Texture.Decode(file, url); break;
            case LoadFileType.TXT or LoadFileType.LUA: Result.text = Text(file); break;
            case LoadFileType.JSON: Result.text = Text(file).Trim(); break;
            case LoadFileType.BINARY: Result.byteArr = file; break;
            case LoadFileType.BACK_B: break;
            default: FillFromBundle(Bundle.Open(file, url)); break;
        }
    }

    static string Text(byte[] file) => Encoding.UTF8.GetString(file);

    void FillFromBundle(Bundle? bundle)
    {
        if (bundle == null)
        {
            Log.Error("assetbundle is null " + url);
            return;
        }
        if (fileType == LoadFileType.FBX)
        {
            Result.mainAsset = bundle.Main;
            bundle.Unload(destroyAssets: false);
            return;
        }
        Result.assetbundle = bundle;
        switch (fileType)
        {
            case LoadFileType.AUDIO: Result.audioClip = bundle.Get<SoundClip>(); break;
            case LoadFileType.ATLAS: Result.uiatlas = bundle.Get<Atlas>(); break;
            case LoadFileType.FONT: Result.font = bundle.Get<Font>(); break;
        }
    }
}
