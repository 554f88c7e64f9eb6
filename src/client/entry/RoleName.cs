/*
 * Draws one entry each from the surnames and from two lists for the sex, and joins them. The draws
 * don't depend on each other and nothing is remembered, so a name can come up again.
 */
namespace Lanternway.Client.Entry;

/// <summary>Makes up names for roles: a surname and two characters.</summary>
public sealed class RoleName
{
    static readonly string[] Compound =
    [
        "歐陽", "上官", "司馬", "諸葛", "慕容", "東方", "南宮", "西門", "獨孤", "令狐", "皇甫",
        "尉遲", "公孫", "軒轅", "長孫", "宇文", "司徒", "夏侯", "端木", "百里", "聞人", "澹台",
    ];

    /// <summary>
    /// Two-character surnames stand beside single ones, so a name has three or four characters,
    /// well within the ten that the name's field takes.
    /// </summary>
    public readonly string[] surnameList =
    [
        .. Compound,
        .. Each("趙錢孫李周吳鄭王馮陳褚衛蔣沈韓楊朱秦尤許何呂施張孔曹嚴華金魏陶姜戚謝鄒喻柏水竇章雲蘇潘葛奚范彭郎魯韋昌馬苗鳳花方俞任袁柳史唐費岑薛雷賀倪湯滕殷羅畢郝安常傅"),
    ];

    public readonly string[] man_0 = Each("子天元文武志明浩俊宇承景雲長少伯仲正君思逸靖鴻振凌飛霄寒懷守安定弘毅劍青墨玄千萬一無亦知若清遠行道修遙嘯傲沐秋冬夜星辰河山川江海洋風雷震乾坤陽烈炎石松柏");
    public readonly string[] man_1 = Each("軒宇傑豪峰濤龍虎鵬輝軍強勇剛毅誠信義仁禮智哲賢良才俊英雄威武斌彬翔飛揚帆舟航遠達通順平安康寧泰恆久永昌盛興旺隆祥瑞吉慶福祿壽喜樂歡欣悅然燃煜燁燦爍熠辰欽");
    public readonly string[] woman_0 = Each("婉清雨雪月花夢若思念憶憐惜香雅靜淑慧蘭芷菱蓉荷蓮梅竹菊桃杏柳絮紫紅青碧翠白素冰玉珠琪琳瑤瑾璇瓊寶靈巧妙心意情采彩雲霞虹露霜晴曉晨夕秋冬春夏詩畫琴棋書韻初");
    public readonly string[] woman_1 = Each("兒兮瑤琳琪玲瓏珊珂瑩潔冰凝霜雪雲煙霞虹嵐露雨萍蘋薇蓉蓮荷菲芳芸茵萱蕊蕾蝶燕鶯鸞鳳凰雁鵑鸝嫣嬌娜娟婷媛嫻嬋妍妙姍姿嬈倩俏佳依伊怡悅欣歡笑顏容音韻吟詩詞曲夢");

    /// <summary>
    /// Cuts at every char, which fits these characters; one that needs a surrogate pair would fall
    /// into two halves.
    /// </summary>
    static string[] Each(string characters) => [.. characters.Select(static c => c.ToString())];

    /// <param name="sex">1 for a man.</param>
    public string getRandomName(int sex)
    {
        // Any number other than 1 gives a woman's name.
        var (first, second) = sex == 1 ? (man_0, man_1) : (woman_0, woman_1);
        return Any(surnameList) + Any(first) + Any(second);
    }

    static string Any(string[] texts) => texts[Random.Shared.Next(texts.Length)];
}
