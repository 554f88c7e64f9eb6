using System.Globalization;

namespace Lanternway.Client.Platform;

/// <summary>What the way into the game says beyond the built-in texts.</summary>
static class EntryTexts
{
    public const string NoOrder = "訂單沒有成功，沒有扣款，請稍後再試。";
    public const string Account = "請輸入用戶名";
    public const string Password = "可不填";
    public const string UnreadableList = "伺服器列表讀取失敗，請重新獲取。";
    public const string NoServers = "目前沒有開放的伺服器，請稍後再試。";
    public const string Closed = "這個伺服器現在沒有開放，請換一個伺服器。";
    public const string Banned = "這個帳號現在不能登入。";
    public const string RoleName = "角色名稱";
    public const string NoNotice = "目前沒有公告。";

    // Refusals that the text tables have no words for.
    static readonly Dictionary<int, string> Refusals = new()
    {
        [101] = "登入憑證已經過期，伺服器列表已重新獲取，請再次進入。",
        [102] = Closed,
        [103] = "找不到這個角色，請重新選擇。",
    };

    // What to do about a name that the game's own few words only reject.
    static readonly Dictionary<int, string> Advice = new()
    {
        [26] = "：這個名字有人用了，請換一個",
        [27] = "：只能用漢字、字母和數字，最多5個漢字",
        [28] = "：這個名字裡有不能用的字，請換一個",
    };

    /// <summary>What the server says, or else our own words for it.</summary>
    public static string Or(string? said, string otherwise) => string.IsNullOrWhiteSpace(said) ? otherwise : said;

    /// <summary>Why the server refused, in words; an unknown reason keeps its number for whoever helps the player.</summary>
    public static string Refusal(int code)
    {
        var number = code.ToString(CultureInfo.InvariantCulture);
        foreach (var text in (ReadOnlySpan<string>)[ErrorUtil.getValue(code), ErrorUtil.getValue(number)])
            if (text != number) return text + Advice.GetValueOrDefault(code);
        return Refusals.GetValueOrDefault(code, $"伺服器拒絕了這個請求，請稍後再試。({number})");
    }
}
