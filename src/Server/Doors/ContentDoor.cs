using Microsoft.AspNetCore.Http;

namespace Dwellory.Server;

/// <summary>
/// Content that the game does not have yet. Paths are "Version.4.txt", "{release}/ui/uicommon.ab" and, for live events,
/// "activities/{id}/{resource}" and "bundles/{id}/{resource}".
/// </summary>
sealed class ContentDoor(BuiltContent content)
{
    public const string Path = "/android";

    public async Task Answer(HttpContext context, string path)
    {
        var file = path.Split('/', 2) switch
        {
            [var versionFile] => content.FindBundle(versionFile),
            ["activities" or "bundles", var rest] => content.FindResource(rest[(rest.IndexOf('/') + 1)..]),
            // There is one release at a time, so whatever the game calls it is this one.
            [_, var bundle] => content.FindBundle(bundle),
            _ => null,
        };
        var answer = file is null ? Results.NotFound() : Results.File(file, "application/octet-stream", enableRangeProcessing: true);
        await answer.ExecuteAsync(context);
    }
}
