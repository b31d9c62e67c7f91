/*
 * Draws one picture and writes it to a PNG file. Run reads the arguments and checks them, then
 * chooses by the name who draws: the hill, the foods and the walkers have makers of their own, and
 * any other name is looked up among the templates by the studio. One match gives a single picture,
 * several give a contact sheet.
 */
using System.Text.RegularExpressions;

namespace Dwellory.Tools;

/// <summary>"render NAME FILE.png [--clip C] [--at SECONDS]": draws templates and windows as they would stand on the screen.</summary>
static partial class RenderCommand
{
    const string Usage = """
        Draws a template as it would stand on the screen, or a contact sheet of all that fit a pattern. A window that has
        a sample in tests/Game.Tests/Samples is opened in the running game; others show what stands in their templates.
        Usage: tools/render NAME FILE.png [--clip CLIP] [--at SECONDS] [--scale PIXELS] [--show WHAT]
          NAME    "UI/UICommon/Notice", "Notice" or a pattern such as "UI/UIStore/*"
                  "foods" are all foods, dishes and machines side by side, "foods:2" those of the second restaurant
                  "hill" is the whole hill and "hill:104" one area of it, with the buildings of --show
                  "walk" is a sheet of all who walk on the hill, eight frames a step, and "walk:tansy" one of them, also uphill
          --show  "found", "first", "last", a choice from 1 to 9, "light" or "locked"; "first" without it
                  "mix:7" is the seventh of any number of chance mixes of ruins and choices
          --clip  plays this clip of the template
          --at    takes the picture after so many seconds; 1 without it
          --scale pixels in one interface unit; 1 without it
        """;

    public static int Run(string[] args) => CommandLine.Run(Usage, () =>
    {
        // The name and the file come first and are required; what follows is read as options.
        if (args is not [var name, var file, .. var rest])
            throw new UsageException("What shall be drawn, and into which file?");
        var options = new CommandLine(rest);
        var (clip, show) = (options.Text("--clip"), options.Text("--show") ?? "first");
        var (at, scale) = (options.Number("--at", 1f, 0, 3600), options.Number("--scale", 1f, 0.01f, 16));
        options.End();
        // Checked before the studio is set up, and for all names, although only the hill's picture
        // uses the value.
        if (!Shown().IsMatch(show))
            throw new UsageException($"'--show' can't be '{show}'.");

        using var studio = new Studio();
        // "hill:104" splits into "hill" and a rest of "104"; plain "hill" leaves the rest empty,
        // so the maker gets null and no single area. The clip reaches only templates, and the
        // scale isn't passed on for a contact sheet.
        var picture = name.Split(':') switch
        {
            ["hill", .. var view] => HillPicture.Shoot(view.FirstOrDefault(), show, at, scale),
            ["foods", .. var restaurant] => FoodSheet.Shoot(restaurant.FirstOrDefault(), scale),
            ["walk", .. var walker] => WalkSheet.Shoot(walker.FirstOrDefault(), scale),
            _ => studio.Find(name) switch
            {
                [] => throw new UsageException($"There is no template '{name}'. Is it in content/templates, and did the content build run through?"),
                [var template] => studio.Shoot(template, clip, at, scale),
                var found => studio.ShootSheet(found, clip, at),
            },
        };
        try
        {
            File.WriteAllBytes(file, picture.ToPng());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A file that can't be written still leads to a result of 0 here; it is the logged
            // error that makes Program.cs end with 1.
            Log.Error(error.Message);
        }
        return 0;
    });

    /// <summary>
    /// The anchors make the whole value match, so "mix:7" passes, while "mix:12345" has a digit too
    /// many and "10" is no choice.
    /// </summary>
    [GeneratedRegex(@"^(found|first|last|[1-9]|light|locked|mix:\d{1,4})$")]
    private static partial Regex Shown();
}
