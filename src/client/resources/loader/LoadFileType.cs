namespace Lanternway.Client.Resources;

/// <summary>What a file is, and so what its result holds.</summary>
public enum LoadFileType
{
    /// <summary>A picture: PNG or JPEG.</summary>
    IMG,

    /// <summary>Models or effects; instances are pooled.</summary>
    BUNDLE,

    /// <summary>A bundle with a scene.</summary>
    SCENE,

    /// <summary>A bundle with shaders and materials.</summary>
    SHADER,
    TXT,
    LUA,

    /// <summary>Text without white space around it.</summary>
    JSON,

    /// <summary>The sprite atlas of a bundle.</summary>
    ATLAS,

    /// <summary>A picture of a map.</summary>
    MAP,

    /// <summary>The main asset of a bundle.</summary>
    FBX,

    /// <summary>The sound of a bundle.</summary>
    AUDIO,

    /// <summary>The font of a bundle.</summary>
    FONT,

    /// <summary>Fetched in the background and stored for later; it has no result.</summary>
    BACK_B,

    /// <summary>Bytes as they are.</summary>
    BINARY,
}
