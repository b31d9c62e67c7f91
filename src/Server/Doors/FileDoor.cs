using Microsoft.AspNetCore.Http;

namespace Dwellory.Server;

/// <summary>
/// Files, whole or in parts: content that the game does not have yet, and shared pictures. Below "/android" lie
/// "Version.4.txt", "{release}/ui/uicommon.ab" and, for live events, "activities/{id}/{resource}" and "bundles/{id}/{resource}".
/// </summary>
sealed class FileDoor(BuiltContent? content, Pictures pictures)
{
    const string Content = "/android";

    public static bool IsMeant(HttpContext context) =>
        HttpMethods.IsGet(context.Request.Method) || HttpMethods.IsHead(context.Request.Method);

    public async Task Answer(HttpContext context)
    {
        var file = context.Request.Path.StartsWithSegments(Content, out var name) ? FindContent(name.Value!.TrimStart('/'))
            : context.Request.Path.StartsWithSegments(Pictures.Path, out name) ? pictures.Find(name.Value!.TrimStart('/'))
            : null;
        var type = name.Value!.EndsWith(".jpg", StringComparison.Ordinal) ? "image/jpeg" : "application/octet-stream";
        var answer = file is null ? Results.NotFound() : Results.File(file, type, enableRangeProcessing: true);
        await answer.ExecuteAsync(context);
    }

    string? FindContent(string path) => path.Split('/', 2) switch
    {
        [var versionFile] => content?.FindBundle(versionFile),
        ["activities" or "bundles", var rest] => content?.FindResource(rest[(rest.IndexOf('/') + 1)..]),
        // There is one release at a time, so whatever the game calls it is this one.
        [_, var bundle] => content?.FindBundle(bundle),
        _ => null,
    };
}
