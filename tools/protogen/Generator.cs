using Lanternway.Proto;

namespace Lanternway.Protogen;

/// <summary>Writes what follows from the schema: the message classes with each build, and on demand the benchmark's messages.</summary>
public static class Generator
{
    /// <param name="args">The schema and the file to write. One that ends in ".proto" gets the messages that the benchmark compares.</param>
    public static int Run(string[] args)
    {
        if (args is not [var schema, var file])
        {
            Console.Error.WriteLine("protogen SCHEMA FILE");
            return 2;
        }
        try
        {
            var classes = Schema.Parse(File.ReadAllText(schema));
            Checks.Run(classes);
            File.WriteAllText(file, file.EndsWith(".proto", StringComparison.Ordinal)
                ? ProtoWriter.Write(classes, "Proto10400109", "Proto80400111", "Proto80400101")
                : ClassWriter.Write(classes));
            return 0;
        }
        catch (SchemaException e)
        {
            Console.Error.WriteLine($"{schema}({e.Line}): error : {e.Message}");
            return 1;
        }
        catch (IOException e)
        {
            Console.Error.WriteLine($"{schema}: error : {e.Message}");
            return 1;
        }
    }
}
