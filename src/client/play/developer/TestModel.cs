using System.Globalization;
using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>Puts a model in its place by hand: scale, position and turn in fields on the screen. One model is edited at a
/// time.</summary>
public sealed class TestModel : Component
{
    static readonly Vector4 Red = new(1, 0.2f, 0.15f, 1);

    static TestModel? _edited;

    UIEffect? _effect;
    Vector2? _grip;
    string[] _saved = [];

    /// <summary>Where the fields begin, in pixels from the top left.</summary>
    public int startX = 700, startY = 180;

    // The texts as typed. One that isn't a number changes nothing.
    public string scale2 = "", x = "", y = "", z = "", rx = "", ry = "", rz = "";

    /// <summary>Has a node edited in place of the last one, and an effect, if one is given, keep to its scale.</summary>
    public static TestModel get(Node node, UIEffect? effect = null)
    {
        if (_edited.Exists()) _edited.Enabled = false;
        _edited = node.GetOrAdd<TestModel>();
        _edited.Enabled = true;
        _edited._effect = effect;
        return _edited;
    }

    /// <summary>What is edited may outlive the scenes; the fields don't.</summary>
    internal static void Reset()
    {
        if (_edited.Exists()) _edited.Destroy();
        _edited = null;
    }

    protected override void OnStart()
    {
        var (place, turn) = (Node.LocalPosition, Node.LocalEuler);
        scale2 = Node.LocalScale.X.ToString(CultureInfo.InvariantCulture);
        (x, y, z) = (Text(MathF.Round(place.X)), Text(MathF.Round(place.Y)), Text(MathF.Round(place.Z)));
        (rx, ry, rz) = (Text(turn.X), Text(turn.Y), Text(turn.Z));
        _saved = [scale2, x, y, z, rx, ry, rz];
    }

    static string Text(float value) => ((int)value).ToString(CultureInfo.InvariantCulture);

    protected override void OnFrame()
    {
        if (float.TryParse(scale2, CultureInfo.InvariantCulture, out var scale) && scale > 0)
        {
            Node.LocalScale = new(scale);
            if (_effect.Exists()) _effect.SetScale(scale, scale, scale);
        }
        if (Point(x, y, z) is { } place) Node.LocalPosition = place;
        if (Point(rx, ry, rz) is { } turn) Node.LocalEuler = turn;
        Drag();
    }

    static Vector3? Point(string x, string y, string z) =>
        int.TryParse(x, CultureInfo.InvariantCulture, out var a) && int.TryParse(y, CultureInfo.InvariantCulture, out var b) &&
        int.TryParse(z, CultureInfo.InvariantCulture, out var c) ? new(a, b, c) : null;

    void Drag()
    {
        if (!Input.IsPointerDown || !Input.IsHeld(Key.LeftControl))
        {
            _grip = null;
            return;
        }
        if (_grip is { } grip && Point(x, y, z) is { } place)
            (x, y) = (Text(place.X + Input.Pointer.X - grip.X), Text(place.Y + Input.Pointer.Y - grip.Y));
        _grip = Input.Pointer;
    }

    protected override void OnImmediate()
    {
        Immediate.BeginGroup(startX, startY);
        Immediate.FontSize = 14;
        Immediate.Color = Red;
        Immediate.Label(60, 54, "缩放");
        Immediate.Label(60, 80, "ctrl + 鼠标左键移动位置");
        Immediate.Label(60, 104, "坐标");
        Immediate.Label(60, 144, "旋转");
        Immediate.Color = Vector4.One;
        scale2 = Field(0, 50, scale2);
        (x, y, z) = (Field(0, 100, x), Field(1, 100, y), Field(2, 100, z));
        (rx, ry, rz) = (Field(0, 140, rx), Field(1, 140, ry), Field(2, 140, rz));
        if (Immediate.Button(100, 180, 60, 30, "重置")) (scale2, x, y, z, rx, ry, rz) = (_saved[0], _saved[1], _saved[2], _saved[3], _saved[4],
            _saved[5], _saved[6]);
        Immediate.EndGroup();
    }

    static string Field(int column, float row, string text) => Immediate.TextField($"model {column} {row}", 100 + 50 * column, row, 45, text);
}
