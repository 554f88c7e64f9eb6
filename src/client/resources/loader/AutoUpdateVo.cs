namespace Lanternway.Client.Resources;

/// <summary>What a file list says of one resource file.</summary>
public sealed class AutoUpdateVo
{
    /// <summary>Below the resource root, beginning with "/".</summary>
    public string file = "";

    /// <summary>32 lower-case hexadecimal digits.</summary>
    public string md5 = "";
    public int size;

    /// <summary>The file lies in the resource root.</summary>
    public bool isSave;

    /// <summary>The stored file turned out to be unusable: it is read from the server until it is replaced.</summary>
    public bool isDamaged;

    /// <summary>The module pack that the file belongs to; empty for all others.</summary>
    public string type = "";

    /// <summary>The resource version that brought this state of the file.</summary>
    public long version;
}
