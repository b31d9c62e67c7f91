namespace Dwellory.Tools;

/// <summary>"render NAME FILE.png [--clip C] [--at SECONDS]": draws templates and windows as they would stand on the screen.</summary>
static class RenderCommand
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

    public static int Run(string[] arguments)
    {
        if (arguments is not [var name, var file, .. var options] || options.Length % 2 != 0)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        var (clip, at, scale, show) = ((string?)null, 1f, 1f, "first");
        foreach (var option in options.Chunk(2))
            switch (option)
            {
                case ["--clip", var value]: clip = value; break;
                case ["--at", var value]: at = float.Parse(value); break;
                case ["--scale", var value]: scale = float.Parse(value); break;
                case ["--show", var value]: show = value; break;
                default: Console.Error.WriteLine(Usage); return 2;
            }

        using var studio = new Studio();
        if (name.Split(':') is ["hill", .. var view])
        {
            File.WriteAllBytes(file, HillPicture.Shoot(view.FirstOrDefault(), show, at, scale).ToPng());
            return 0;
        }
        if (name.Split(':') is ["foods", .. var restaurant])
        {
            File.WriteAllBytes(file, FoodSheet.Shoot(restaurant.FirstOrDefault(), scale).ToPng());
            return 0;
        }
        if (name.Split(':') is ["walk", .. var walker])
        {
            File.WriteAllBytes(file, WalkSheet.Shoot(walker.FirstOrDefault(), scale).ToPng());
            return 0;
        }
        var found = studio.Find(name);
        if (found.Count == 0)
        {
            Console.Error.WriteLine($"There is no template '{name}'. Is it in content/templates, and did the content build run through?");
            return 1;
        }
        var picture = found.Count == 1 ? studio.Shoot(found[0], clip, at, scale) : studio.ShootSheet(found, clip, at);
        try
        {
            File.WriteAllBytes(file, picture.ToPng());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error(error.Message);
        }
        return 0;
    }
}
