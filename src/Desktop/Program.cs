using Dwellory.Desktop;

// Here stands nothing that lies in another file of the program: that file may be the one that is missing.
if (ProgramFolder.FindGap() is { } gap)
{
    Message.Tell($"""
        The game's folder {AppContext.BaseDirectory} is incomplete: {gap} is missing or cut short.
        Copy the whole folder again, or unpack all of the archive that it came in.
        """);
    return 1;
}
return Play.Run(args);
