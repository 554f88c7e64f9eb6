using Lanternway.Proto;

namespace Lanternway.Messages;

/// <summary>The commands. A line that fails is reported on the errors' side and the next one is read.</summary>
public sealed class Tool(TextReader input, TextWriter output, TextWriter errors)
{
    const string Usage = """
        usage: messages encode        reads lines "CLASS JSON", answers each with the body in hex
               messages decode        reads lines "CLASS HEX", answers each with JSON
               messages list [WORD]   lists the classes that have WORD in their name, with their fields
        """;

    /// <summary>Returns the exit code: 0 when all went well, 1 when something failed, 2 for wrong usage.</summary>
    public int Run(string[] args)
    {
        switch (args)
        {
            case ["encode"]: return Answer(Encode);
            case ["decode"]: return Answer(Decode);
            case ["list"]: return List("");
            case ["list", var word]: return List(word);
            case ["--help" or "-h"]:
                output.WriteLine(Usage);
                return 0;
            default:
                errors.WriteLine(Usage);
                return 2;
        }
    }

    int Answer(Func<ProtoMessage, string, string> answer)
    {
        int result = 0;
        while (input.ReadLine() is { } line)
        {
            if (string.IsNullOrWhiteSpace(line)) continue;
            string[] words = line.Trim().Split((char[]?)null, 2, StringSplitOptions.TrimEntries);
            try
            {
                var message = ProtoFactory.Instance.create_instance(words[0])
                    ?? throw new FormatException("there is no such class");
                output.WriteLine(answer(message, words.ElementAtOrDefault(1) ?? ""));
            }
            catch (FormatException e)
            {
                errors.WriteLine($"{words[0]}: {e.Message}");
                result = 1;
            }
        }
        return result;
    }

    static string Encode(ProtoMessage message, string json)
    {
        JsonInput.Fill(message, json);
        return Convert.ToHexStringLower(message.Serialize());
    }

    static string Decode(ProtoMessage message, string hex)
    {
        message.Deserialize(Hex.Parse(hex, "the body"));
        return JsonOutput.Write(message);
    }

    int List(string word)
    {
        var found = ProtoFactory.Instance.Classes
            .Where(known => known.Name.Contains(word, StringComparison.OrdinalIgnoreCase)).ToList();
        foreach (var known in found) output.WriteLine(known);
        if (found.Count > 0) return 0;
        errors.WriteLine($"No class has \"{word}\" in its name");
        return 1;
    }
}
