/*
 * Makes the game's tables from the repository's content folder and loads them for tests. The first
 * Load runs the build, and later ones read from the same one.
 */
using System.Text;
using Dwellory.Content;
using Dwellory.Content.Tables;

namespace Dwellory.Tables.Tests;

/// <summary>The game's own tables, made for the tests out of what designers write.</summary>
sealed class GameContent : ITableTexts
{
    static readonly Lazy<GameContent> Made = new(() => new GameContent());

    readonly ContentBuild build = new(Path.Combine(Repository(), "content"));

    GameContent() => new TablesMaker().Make(build);

    public static GameTables Load() => GameTables.Load(Made.Value);

    public string? Read(string path) => build.Assets.TryGetValue(path + ".json", out var text) ? Encoding.UTF8.GetString(text) : null;

    static string Repository()
    {
        var folder = AppContext.BaseDirectory;
        // Climbs from the folder of the running tests to the solution file, so they must run
        // inside the checkout.
        while (!File.Exists(Path.Combine(folder, "Dwellory.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        return folder;
    }
}
