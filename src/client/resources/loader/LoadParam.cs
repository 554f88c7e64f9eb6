using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>What was loaded from one URL. Everybody who uses it takes it under a holder's name and gives it back; when
/// nobody holds it, it stays for its keep time.</summary>
public class LoadParam(string url, LoadFileType fileType)
{
    readonly Dictionary<string, int> _takes = [];

    public string url { get; } = url;
    public LoadFileType fileType { get; } = fileType;

    /// <summary>How often each holder has taken it.</summary>
    public IReadOnlyDictionary<string, int> reference => _takes;

    /// <summary>Real time of the last give-back.</summary>
    public double lastUseTime { get; private set; }

    /// <summary>Seconds that it stays once nobody holds it.</summary>
    public float keepTime { get; set; } = 2;

    // What the kind of file calls for is set, the rest is null.
    public Texture? texture2d { get; internal set; }
    public string? text { get; internal set; }
    public byte[]? byteArr { get; internal set; }
    public Bundle? assetbundle { get; internal set; }
    public object? mainAsset { get; internal set; }
    public SoundClip? audioClip { get; internal set; }
    public Atlas? uiatlas { get; internal set; }
    public Font? font { get; internal set; }

    /// <summary>Whether it holds what its kind needs.</summary>
    public bool checkRes() => fileType switch
    {
        LoadFileType.IMG or LoadFileType.MAP => texture2d.Exists(),
        LoadFileType.BUNDLE or LoadFileType.SCENE or LoadFileType.SHADER => assetbundle.Exists(),
        LoadFileType.TXT or LoadFileType.LUA or LoadFileType.JSON => text != null,
        LoadFileType.ATLAS => uiatlas != null && assetbundle.Exists(),
        LoadFileType.FBX => mainAsset != null,
        LoadFileType.AUDIO => audioClip != null && assetbundle.Exists(),
        LoadFileType.FONT => font != null && assetbundle.Exists(),
        LoadFileType.BACK_B => true,
        LoadFileType.BINARY => byteArr != null,
        _ => false,
    };

    public void getOut(string holder) => _takes[holder] = _takes.GetValueOrDefault(holder) + 1;

    /// <summary>Gives one take back. Holders that took nothing change nothing.</summary>
    public void returnTo(string holder)
    {
        if (!_takes.TryGetValue(holder, out var count)) return;
        if (count > 1) _takes[holder] = count - 1;
        else _takes.Remove(holder);
        if (_takes.Count == 0) lastUseTime = Clock.Real;
    }

    public bool haveEle() => _takes.Count > 0;

    /// <summary>Whether the loader may let go of it.</summary>
    public bool checkDispose(bool forced) =>
        !haveEle() && !LoadManager.getInstance().exist(this) && (forced || Clock.Real - lastUseTime >= keepTime);

    /// <summary>Unloads the content with everything that came from its bundle.</summary>
    public virtual void Destroy()
    {
        texture2d?.Destroy();
        assetbundle?.Unload(destroyAssets: true);
        texture2d = null;
        assetbundle = null;
        audioClip = null;
        uiatlas = null;
        _takes.Clear();
    }

    /// <summary>The first asset of exactly that type, or a node asset's component of it; by name, or any for an empty one.</summary>
    public static object? ABLoad(Bundle? bundle, string name, Type type) => bundle?.Get(name, type);
}
