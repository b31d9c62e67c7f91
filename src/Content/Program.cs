/*
 * Runs the content build or draws the contact sheet of a built atlas, as the arguments ask. The
 * exit code is 0 for success, 1 for a failure and 2 for arguments that fit no case.
 */
using Dwellory.Content;
using Dwellory.Content.Art;

const string BuiltContent = "artifacts/content";

switch (args)
{
    case []:
        return Build("content", BuiltContent);

    case ["sheet", var atlas, var picture] when File.Exists(ContactSheet.BundleOf(BuiltContent, atlas)):
        ContactSheet.Draw(BuiltContent, atlas, picture);
        return 0;

    // Reached only when the case above found no bundle for the atlas, so the order of these two
    // matters.
    case ["sheet", var atlas, _]:
        Console.Error.WriteLine($"There is no built atlas {atlas}. Build the content first, without arguments.");
        return 1;

    case [var source, var output]:
        return Build(source, output);

    default:
        Console.Error.WriteLine($"""
            Run it in the project's folder.
                                       builds the game's content into {BuiltContent}
            SOURCE OUTPUT              builds another content folder
            sheet ATLAS PICTURE.png    draws all sprites of a built atlas with their names and anchors
            """);
        return 2;
}

static int Build(string source, string output)
{
    try
    {
        SpriteCache.Open();
        var problems = Builder.Run(Makers.For(source), source, output, static step => Console.Error.WriteLine($"  {step}"));
        foreach (var problem in problems)
            Console.Error.WriteLine(problem with { File = Path.GetRelativePath(".", problem.File) });
        // One reported problem is enough for exit code 1, though the other makers may have done
        // their work.
        return problems.Count == 0 ? 0 : 1;
    }
    // On a full disk all parts fail at once.
    catch (Exception error) when (First(error) is IOException or UnauthorizedAccessException)
    {
        Console.Error.WriteLine($"error: {First(error).Message}");
        return 1;
    }

    // Unwraps nested aggregates down to the first real error; the filter judges by that one alone,
    // and lets other kinds pass uncaught.
    static Exception First(Exception error) => error is AggregateException all ? First(all.InnerExceptions[0]) : error;
}
