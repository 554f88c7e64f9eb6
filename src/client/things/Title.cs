using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>The titles that a player wears, one above the other over its head; the highest id stands lowest. Six of them are effects.</summary>
public sealed class Title
{
    /// <summary>Room for an effect below the pictures.</summary>
    const int EffectHeight = 72;

    // Tall pictures have an empty rim.
    const int TallPicture = 100, TallStep = 66;

    /// <summary>The pictures are painted larger than they hang.</summary>
    internal const float Size = 0.75f;

    static readonly Vector3 EffectTurn = new(36.889f, 180, 0), EffectPlace = new(0, 38, 0);

    static string? EffectOf(int id) => id switch
    {
        501 => "CH_fujiatianxia",
        502 => "CH_zhanqingtianxia",
        503 => "CH_huangjindoushi",
        504 => "CH_meiliwangzhe",
        505 => "CH_meilinvshen",
        506 => "CH_wendingjiuzhou",
        _ => null,
    };

    readonly Node _content;
    readonly List<UIAtlasSimpleBg> _pictures = [];
    bool _hasEffect;

    public Title(Node? parent)
    {
        _content = UICreate.createNode(parent);
        _content.LocalScale = new(Size);
    }

    /// <summary>Shows those that are worn, in place of all before.</summary>
    public void setData(IEnumerable<TitleVo> titles)
    {
        _content.DestroyChildren();
        _pictures.Clear();
        _hasEffect = false;
        foreach (var title in titles.Where(static title => title.isWear).OrderByDescending(static title => title.id))
        {
            if (EffectOf(title.id) is { } effect) AddEffect(effect);
            else AddPicture(title);
        }
        layout();
    }

    void AddPicture(TitleVo title)
    {
        var picture = UICreate.createUIAtlasSimpleBg(_content, UrlManager.ModuleAtlasPath(title.atlas, title.referenceId ?? "", "uiatlas"));
        picture.setPivot(Pivot.Bottom);
        // Its height is known only when it is there.
        picture.callback = _ => layout();
        _pictures.Add(picture);
    }

    void AddEffect(string name)
    {
        _hasEffect = true;
        UICreate.createEffect(_content, UrlManager.ModelPath(name, "effects/fight"), callback: static effect =>
        {
            if (effect.Node.Children.Count > 0) effect.Node[0].Active = true;
            (effect.Node.LocalEuler, effect.Node.LocalPosition) = (EffectTurn, EffectPlace);
        });
    }

    void layout()
    {
        var y = _hasEffect ? EffectHeight : 0;
        foreach (var picture in _pictures)
        {
            picture.setLocation(0, y);
            y += picture.Height == TallPicture ? TallStep : picture.Height;
        }
    }

    public bool isEmpty => _pictures.Count == 0 && !_hasEffect;

    public void setLocation(int x, int y) => _content.LocalPosition = new(x, y, 0);

    public void dispose() => _content.Destroy();
}
