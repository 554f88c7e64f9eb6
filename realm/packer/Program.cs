/*
 * Turns the command line into PublishOptions, then either draws atlas sheets, when --sheets was
 * given, or publishes. Words leave a queue in order, and an option copies the record with one
 * value changed, so a later --out or --host replaces an earlier one, while --only adds up. The
 * exit code is 0 for help or a finished publish, 1 for a caught failure and 2 for words that are
 * refused; the sheets job gives its own.
 */
using System.Diagnostics;
using System.Globalization;
using Lanternway.Packer;

const string Help =
    """
    lanternway-packer [options]
      --out DIR          gets StreamingAssets (the package folder) and cdn (the download tree); default .play/realm
      --version N        the number of this version, from 2 on; else it counts up by itself when a file has changed
      --host HOST:PORT   where the client finds the centre server and the files, 10510 without a port; the last one stays; at first 127.0.0.1
      --page ADDRESS     the page where players find a newer program; the last one stays; at first none
      --package-all      put every file into the package: the client then fetches nothing
      --only TEXT        take only files whose path holds TEXT; may come several times
      --file PATH=FILE   publish FILE as PATH in place of what a recipe makes; may come several times
      --sheets DIR       instead of publishing, draw pictures of what the atlases hold
    """;

// Looked for before the parsing, so it wins even where the word stands as another option's value.
if (args.Any(static word => word is "--help" or "-h"))
{
    Console.WriteLine(Help);
    return 0;
}

var clock = Stopwatch.StartNew();
var options = new PublishOptions { Out = Path.Combine(ContentFolder.Home, ".play", "realm") };
var only = new List<string>();
var files = new Dictionary<string, byte[]>();
string? sheets = null;

var words = new Queue<string>(args);
while (words.TryDequeue(out var word))
{
    // Must come before a value is taken, or this option would swallow the word after it.
    if (word == "--package-all") { options = options with { PackageAll = true }; continue; }
    if (!words.TryDequeue(out var value)) return Refuse(word);
    switch (word)
    {
        case "--out": options = options with { Out = Path.GetFullPath(value) }; break;
        // NumberStyles.None lets digits through and nothing else, so "+3" fails; it is refused by
        // default below, as 1 is.
        case "--version" when int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 1:
            options = options with { Version = number }; break;
        // A colon counts as a port given: "realm" becomes "realm:10510", "realm:80" stays.
        case "--host": options = options with { Host = value.Contains(':') ? value : $"{value}:{PublishOptions.Port}" }; break;
        case "--page": options = options with { Page = value }; break;
        case "--only": only.Add(value); break;
        // Split at the first '=', so FILE may hold more of them. If the '=', the leading '/' or
        // the file itself is missing, the case fails and default refuses it.
        case "--file" when value.Split('=', 2) is [var path, var file] && path.StartsWith('/') && File.Exists(file):
            files[path] = File.ReadAllBytes(file); break;
        case "--sheets": sheets = value; break;
        default: return Refuse($"{word} {value}");
    }
}

// One match is enough, and case counts. Files given by --file don't pass through here.
bool Take(Recipe recipe) => only.Count == 0 || only.Exists(recipe.Path.Contains);

try
{
    if (sheets != null) return AtlasSheets.Draw(sheets, new Kitchen(options.Cache).Cook(RecipeBooks.All().Where(Take)));
    using var key = Seal.Key(Path.Combine(ContentFolder.Home, ".play", "list.key"));
    var done = new Publisher(options with { Take = Take, Files = files, Key = key }).Publish();
    Console.WriteLine($"version {done.Version}: {done.Files} files, {done.Made} made, {clock.Elapsed.TotalSeconds:0.0} s, in {options.Out}");
    return 0;
}
catch (Exception error) when (error is InvalidOperationException or IOException or UnauthorizedAccessException or AggregateException)
{
    // Parallel work wraps what went wrong, so the first inner error is shown in its place.
    Console.Error.WriteLine(error is AggregateException { InnerException: { } first } ? first : error);
    return 1;
}

static int Refuse(string what)
{
    Console.Error.WriteLine($"{what} makes no sense here\n{Help}");
    return 2;
}
