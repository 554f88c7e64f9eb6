using Lanternway.Messages;
using Lanternway.Proto;

namespace Lanternway.Tests;

static class Tools
{
    /// <summary>Runs the messages tool over the given lines and returns what it wrote on either side.</summary>
    public static (string[] Answers, string[] Errors) Messages(string command, params string[] lines)
    {
        var output = new StringWriter { NewLine = "\n" };
        var errors = new StringWriter { NewLine = "\n" };
        new Tool(new StringReader(string.Join('\n', lines)), output, errors).Run([command]);
        return (Lines(output), Lines(errors));
    }

    public static string Hex(this ProtoMessage message) => Convert.ToHexStringLower(message.Serialize());

    static string[] Lines(StringWriter text) => text.ToString().Split('\n')[..^1];
}
