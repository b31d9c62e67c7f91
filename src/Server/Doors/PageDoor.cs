using Microsoft.AspNetCore.Http;

namespace Dwellory.Server;

/// <summary>What a browser may ask for: pages, the pictures that come with the game, and the neighbours' heads.</summary>
sealed class PageDoor(Pages pages, BuiltContent? content)
{
    /// <summary>The answer, or null when the request is not for this door.</summary>
    public IResult? Find(HttpRequest request) => !HttpMethods.IsGet(request.Method) ? null : request.Path.Value?.Split('/') switch
    {
        ["", "landing_page", var name] => pages.Write(name, key => request.Query[key].FirstOrDefault()) is { } page
            ? Results.Content(page, "text/html; charset=utf-8")
            : Results.NotFound(),
        ["", "share", _, var name] => Picture($"Share/{name}"),
        ["", var id, "picture"] when uint.TryParse(id, out var neighbour) && Robots.Has(neighbour) =>
            Picture($"Heads/{Robots.HeadOf(neighbour)}.jpg"),
        _ => null,
    };

    IResult Picture(string path) => content?.ReadBundled(path) is { } jpeg ? Results.Bytes(jpeg, "image/jpeg") : Results.NotFound();
}
