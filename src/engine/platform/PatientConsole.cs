using System.Text;

namespace Lanternway;

/// <summary>Drops the lines that nobody can take, because a disk is full: no program should end for that. Each program that tells
/// something compiles this in.</summary>
sealed class PatientConsole(TextWriter console) : TextWriter
{
    /// <summary>Comes first in a program, before anybody keeps the console.</summary>
    public static void Use()
    {
        Console.SetOut(new PatientConsole(Console.Out));
        Console.SetError(new PatientConsole(Console.Error));
    }

    public override Encoding Encoding => console.Encoding;

    public override void Write(char letter) => Try(() => console.Write(letter));
    public override void Write(string? text) => Try(() => console.Write(text));
    public override void Write(char[] letters, int index, int count) => Try(() => console.Write(letters, index, count));
    public override void WriteLine(string? text) => Try(() => console.WriteLine(text));
    public override void Flush() => Try(console.Flush);

    static void Try(Action write)
    {
        try { write(); }
        catch (IOException) { }
    }
}
