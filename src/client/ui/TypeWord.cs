using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Writes a text into its node's label bit by bit. Each Chinese character is a step; letters, digits and marks come
/// together with the next one.</summary>
public sealed class TypeWord : Component
{
    const int FramesAStep = 2, FirstWide = 200;

    readonly StringBuilder _shown = new();
    Label? _label;
    int _count;
    bool _isEnd;

    /// <summary>Called with the node when all of the text is shown.</summary>
    public Action<Node>? onOver;

    /// <summary>Replaces the text without beginning anew.</summary>
    public string? _text;

    public string? text
    {
        get => _text;
        set
        {
            (_text, _isEnd, _count) = (value, false, 0);
            _shown.Clear();
        }
    }

    protected override void OnStart() => _label = Node.Get<Label>();

    protected override void OnFrame()
    {
        if (_isEnd || _text == null) return;
        if (_count % FramesAStep == 0) Write(_text);
        _count++;
    }

    void Write(string text)
    {
        var index = _count / FramesAStep;
        if (index >= text.Length)
        {
            _isEnd = true;
            onOver?.Invoke(Node);
            return;
        }
        _shown.Append(text[index]);
        while (index < text.Length - 1 && text[index] < FirstWide)
        {
            _shown.Append(text[++index]);
            _count += FramesAStep;
        }
        if (_label.Exists()) _label.Text = _shown.ToString();
    }
}
