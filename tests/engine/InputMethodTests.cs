using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Writes Chinese as players do: real keys, a real input method, a real window. The outer half of the test sets up a
/// screen of its own with everything on it and runs the inner half there.</summary>
public sealed class InputMethodTests
{
    const string Done = "the field holds what was chosen";
    const string Inside = "LANTERNWAY_INPUT_METHOD_SESSION";

    static readonly string[] Programs = ["Xvfb", "xauth", "xvfb-run", "dbus-run-session", "dbus-send", "openbox", "fcitx5", "fcitx5-remote", "xdotool"];

    const string Profile =
        """
        [Groups/0]
        Name=Default
        Default Layout=us
        DefaultIM=pinyin

        [Groups/0/Items/0]
        Name=keyboard-us

        [Groups/0/Items/1]
        Name=pinyin

        [GroupOrder]
        0=Default
        """;

    // Begins once the window manager and the input method are there.
    const string Session =
        """
        openbox & fcitx5 --disable=wayland,clipboard,notifications &
        known() { dbus-send --print-reply --dest=org.freedesktop.DBus / org.freedesktop.DBus.NameHasOwner string:org.freedesktop.portal.Fcitx; }
        until xdotool get_desktop >/dev/null 2>&1 && known | grep -q true; do sleep 0.1; done
        "$0" -class Lanternway.Tests.InputMethodTests; code=$?; kill $(jobs -p); exit $code
        """;

    [Fact]
    public void Pinyin_and_a_blank_write_Chinese()
    {
        if (Environment.GetEnvironmentVariable(Inside) != null)
        {
            Write();
            return;
        }
        var missing = Programs.Where(static name => !IsInstalled(name)).ToArray();
        Assert.SkipWhen(missing.Length > 0, $"needs {string.Join(", ", missing)}");
        RunInside();
    }

    static bool IsInstalled(string program) =>
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, program)));

    static void RunInside()
    {
        var home = Directory.CreateTempSubdirectory("input-method");
        try
        {
            var settings = Directory.CreateDirectory(Path.Combine(home.FullName, "fcitx5", "conf")).Parent!.FullName;
            File.WriteAllText(Path.Combine(settings, "profile"), Profile);
            // Lets the field show the text in the making, rather than a window of the input method's own.
            File.WriteAllText(Path.Combine(settings, "conf", "xim.conf"), "UseOnTheSpot=True\n");
            // No key repeats itself, and the screen outlives whoever only asks it something.
            var start = new ProcessStartInfo("xvfb-run", ["-a", "-s", "-screen 0 1280x720x24 -r -noreset", "dbus-run-session", "--", "bash", "-c", Session,
                Environment.ProcessPath!])
            {
                RedirectStandardOutput = true, RedirectStandardError = true,
            };
            foreach (var (name, value) in new[]
            {
                (Inside, "1"), ("XDG_CONFIG_HOME", home.FullName), ("XDG_DATA_HOME", home.FullName), ("XMODIFIERS", "@im=fcitx"), ("SDL_IM_MODULE", "fcitx"),
                ("SDL_VIDEO_DRIVER", "x11"), ("LC_ALL", "C"), // as for an account that nobody has set up
            })
                start.Environment[name] = value;
            using var process = Process.Start(start)!;
            var output = process.StandardOutput.ReadToEndAsync();
            var errors = process.StandardError.ReadToEndAsync();
            if (!process.WaitForExit(TimeSpan.FromMinutes(5))) process.Kill(entireProcessTree: true);
            // Not the exit code: a window manager that goes at the same time may spoil the closing.
            Assert.True(output.Result.Contains(Done, StringComparison.Ordinal), output.Result + errors.Result);
        }
        finally { home.Delete(recursive: true); }
    }

    static void Write()
    {
        Display.Open("input method", 800, 600);
        try
        {
            var root = UIRoot.Make();
            var box = Screen.Box("field", root.Node, 0, 0, 400, 40);
            var label = new Label { Pivot = Pivot.Left, Color = new(0, 0, 0, 1) };
            new Node("label", box) { LocalPosition = new(-190, 0, 0) }.Add(label);
            var field = new InputField { Label = label };
            box.Add(field);
            // A window manager forgets what it is asked about a window that it doesn't know yet.
            RunUntil(static () =>
            {
                Key("search", "--name", "^input method$", "windowactivate");
                return Ask("xdotool", "getactivewindow", "getwindowname") == "input method";
            });
            Key("search", "--name", "^input method$", "mousemove", "--window", "%1", "400", "300", "click", "1");
            Assert.True(RunUntil(() => field.IsSelected), "the click reaches the field");
            RunUntil(static () =>
            {
                Run("fcitx5-remote", "-s", "pinyin");
                return Ask("fcitx5-remote", "-n") == "pinyin";
            });
            Key("type", "--delay", "60", "nihao");
            RunUntil(() => label.Text == "ni hao");
            Assert.Equal("ni hao", label.Text);
            var caret = PlaceOf("^input method$") + new Vector2(210 + label.Width, 300);
            Assert.True(RunUntil(() => Vector2.Distance(caret, PlaceOf("^Fcitx5 Input Window$")) < 60),
                $"the candidates stand beside the caret: {caret} {PlaceOf("^Fcitx5 Input Window$")}");
            Assert.Equal("", field.Value);
            Key("key", "space");
            RunUntil(() => field.Value != "");
            Assert.Equal("你好", field.Value);
            Console.WriteLine(Done);
            Console.Out.Flush();
        }
        finally
        {
            Loop.Reset();
            Display.Close();
        }
    }

    static void Key(params string[] words)
    {
        Run("xdotool", words);
        RunFor(0.2);
    }

    static void Run(string program, params string[] words)
    {
        using var process = Process.Start(program, words);
        while (!process.HasExited) RunFor(0.02);
    }

    static string Ask(string program, params string[] words)
    {
        using var process = Process.Start(new ProcessStartInfo(program, words) { RedirectStandardOutput = true })!;
        return process.StandardOutput.ReadToEnd().Trim();
    }

    /// <summary>The upper left corner of a window on the screen; far away as long as there is none.</summary>
    static Vector2 PlaceOf(string window)
    {
        var lines = Ask("xdotool", "search", "--onlyvisible", "--name", window, "getwindowgeometry", "--shell").Split('\n');
        float Number(string name) => lines.SingleOrDefault(line => line.StartsWith(name, StringComparison.Ordinal)) is { } line
            ? float.Parse(line[name.Length..], CultureInfo.InvariantCulture) : float.MinValue;
        return new(Number("X="), Number("Y="));
    }

    static void RunFor(double seconds)
    {
        var end = Clock.Real + seconds;
        while (Clock.Real < end) Frame();
    }

    static bool RunUntil(Func<bool> isSo)
    {
        var end = Clock.Real + 60;
        while (!isSo() && Clock.Real < end) Frame();
        return isSo();
    }

    static void Frame()
    {
        App.Frame(1.0 / 60);
        Thread.Sleep(5);
    }
}
