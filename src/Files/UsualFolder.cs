namespace Dwellory;

/// <summary>Where the player's data lies unless somebody names another folder. On a fresh account nothing of it is there yet.</summary>
public static class UsualFolder
{
    public static string Path { get; } = System.IO.Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "dwellory");
}
