using Dwellory.Desktop;

// Here stands nothing that lies in another file of the program: that file may be the one that is missing.
if (ProgramFolder.FindGap() is { } gap)
{
    Message.Tell(ProgramFolder.Complain($"is incomplete: {gap}"));
    return 1;
}
return Play.Run(args);
