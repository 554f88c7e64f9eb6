using System.Collections;
using System.Globalization;
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using Lanternway.Client.Platform;
using Lanternway.Client.Things;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>What the settings' window can't do as a script: it sends the role's picture, and forgets what was downloaded. It lives on
/// the window's node.</summary>
public sealed class SettingWindow : Component
{
    const int Failed = 201228, Cleaned = 201371;
    const string NoPicture = "這個檔案不能當頭像，請換一張 PNG 或 JPEG 圖片。", TooLarge = "這張圖片太大，不能當頭像，請換一張小一點的。";

    /// <summary>Bytes of a file that may still be a picture of somebody.</summary>
    const int LargestFile = 32 << 20;

    /// <summary>The size of head pictures.</summary>
    public int width = 140, height = 140;

    protected override void OnStart()
    {
        MsgUtil.addEventListener("openAblum", OpenAblum);
        MsgUtil.addEventListener("OnOpenAblum", OnOpenAblum);
    }

    protected override void OnDestroyed()
    {
        MsgUtil.removeEventListener("openAblum", OpenAblum);
        MsgUtil.removeEventListener("OnOpenAblum", OnOpenAblum);
    }

    // ---- the role's picture

    static void OpenAblum(object? _) => SDKInterface.OpenAlbum();

    /// <param name="path">The picture that the player has chosen.</param>
    void OnOpenAblum(object? path)
    {
        if (path is string chosen && chosen == SDKInterface.ChosenPicture) Run(Send(chosen));
    }

    IEnumerator Send(string path)
    {
        var picture = Task.Run(() => Prepare(path));
        while (!picture.IsCompleted) yield return null;
        var (jpeg, refusal) = picture.Result;
        if (jpeg == null)
        {
            Tell.Notice(refusal);
            yield break;
        }
        if (PlayerData.getInstance().data is not { } role) yield break;
        using var request = WebRequest.Post($"{UrlManager.FIX_HTTP}{ServerConfig.upload_server}/api/up_image.php", Form(role, jpeg));
        yield return request;
        if (request.Error != null || request.Text.Contains("-1", StringComparison.Ordinal)) Tell.Notice(LanUtil.getValue(Failed));
        else MsgUtil.callFunc("headIconUpdate");
    }

    /// <summary>The file as a head picture, or why it can't be one. Any thread may call.</summary>
    (byte[]? Jpeg, string Refusal) Prepare(string path)
    {
        try
        {
            if (new FileInfo(path).Length > LargestFile) return (null, TooLarge);
            var file = File.ReadAllBytes(path);
            if (Texture.Decode(file, Path.GetFileName(path)) is { } picture) return (picture.Scaled(width, height).ToJpeg(), "");
            return (null, Texture.IsTooLarge(file) ? TooLarge : NoPicture);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn("a picture can't be read: " + e.Message);
            return (null, NoPicture);
        }
    }

    static MultipartFormDataContent Form(RoleData role, byte[] jpeg)
    {
        const string name = "t.png";
        var (id, time) = (role.roleId.ToString(CultureInfo.InvariantCulture), ServerConfig.time);
        var file = new ByteArrayContent(jpeg);
        file.Headers.ContentType = new MediaTypeHeaderValue("multipart/form-data");
        return new()
        {
            { new StringContent(name), "fileName" },
            { file, "file", name },
            { new StringContent(ServerConfig.channel), "channel" },
            { new StringContent(ServerConfig.serverId.ToString(CultureInfo.InvariantCulture)), "server" },
            { new StringContent(id), "role_id" },
            { new StringContent(role.nickname ?? ""), "role_name" },
            { new StringContent(time), "time" },
            { new StringContent(Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(id + time + UrlManager.HeadPictureSalt)))), "sign" },
        };
    }

    // ---- what was downloaded

    /// <summary>Has the next start look through all resources again.</summary>
    public void onClean()
    {
        AutoUpdateUtil.forgetAllFiles();
        Tell.Notice(LanUtil.getValue(Cleaned));
    }

    // ---- how finely the world is drawn

    const int Levels = 5;

    /// <summary>Of the window's width and height; below it nothing could be told from anything.</summary>
    const float CoarsestDrawn = 0.25f;

    /// <param name="quality">0 to 4, the finest; any other is the coarsest.</param>
    public static void SetResolution(int quality) => PlayerData.getInstance().qualityLevel = (quality is > 0 and < Levels ? quality : 0) - 1;

    /// <summary>Draws the world in so many pixels of the window's, until the quality changes.</summary>
    public static void SetResolution(int width, int height) =>
        Quality.Resolution = Math.Clamp(Math.Min(width / (float)Display.Width, height / (float)Display.Height), CoarsestDrawn, 1);

    /// <summary>One level coarser, and from the coarsest to the finest.</summary>
    public static void ResetResolution(object? _ = null) => SetResolution((PlayerData.getInstance().qualityLevel + Levels) % Levels);
}
