namespace Dwellory.Tables;

/// <summary>Where tables get their text from: the game's assets, or the content as the build leaves it.</summary>
public interface ITableTexts
{
    /// <summary>
    /// The text at a resource path such as "Configs/CommonConfig/game", or null when there is none.
    /// Paths that start with "Export/" are built into the application and exist before any download.
    /// </summary>
    string? Read(string path);

    /// <summary>The text that the developers have sent in place of a shipped one ("task", "decoration"), or null.</summary>
    string? Replacement(string key, string shipped) => null;
}
