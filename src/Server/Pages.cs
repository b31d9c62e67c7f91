/*
 * Renders small landing pages from a fixed table and builds the addresses that lead to them and to
 * their pictures. The base address comes from a delegate that is asked at each call, so that links
 * follow the address by which the present request came, or the server's own one outside a request.
 * Write starts from a page of the table and lets the query replace its words and picture. All of
 * these values are HTML-encoded before they enter the template.
 */
using System.Net;

namespace Dwellory.Server;

/// <summary>
/// The web pages that the game leads to, and their addresses. Those hold for one run: the port changes at each start.
/// </summary>
sealed class Pages(Func<string> server)
{
    /// <param name="Picture">A picture of content/pictures/Share.xml.</param>
    sealed record Page(string Title, string Text, string Picture = "share_invite_1");

    /// <summary>
    /// The keys are the last part of the page's address and are matched exactly, case included.
    /// Changing one breaks the links that use it.
    /// </summary>
    static readonly Dictionary<string, Page> All = new()
    {
        ["invite"] = new("Come to the hill", "There's a house with a view next to mine."),
        ["achivements"] = new("Done!", "It looked harder than it was.", "share_achievement_1"),
        ["share"] = new("A new restaurant is open", "The first table is free.", "share_level_1"),
        ["steal_share"] = new("Pim was out again", "Come and guard your own tree."),
        ["visit_share"] = new("A visit next door", "My place has a better view. Come and see."),
        ["arena_finished_share"] = new("A new lantern", "There's room for yours."),
        ["like"] = new("We like you too", "You don't have to do anything here. Your present is waiting in the game."),
        ["rate"] = new("Thank you", "No store counts your stars, so we'll take your word for them.", "share_achievement_1"),
        ["update"] = new("You're up to date", "You already have everything that's new on the hill."),
        ["veraz"] =
            new("Veraz paints the hill", "Three pictures, all at dusk. Veraz is made up, and nothing is for sale.", "promo_veraz"),
        ["support"] = new("About your message", "We saved it in the game's data folder. Nobody else can read it."),
    };

    /// <summary>
    /// The name isn't checked here: an address with a name that the table lacks leads to a null
    /// from Write, which the page door answers with 404.
    /// </summary>
    public string AddressOf(string page) => $"{server()}/landing_page/{page}";

    /// <summary>The address of a picture of content/pictures/Share.xml; empty for none.</summary>
    public string PictureOf(string name) => name == "" ? "" : $"{server()}/share/news/{name}.jpg";

    /// <summary>A page as HTML, or null. A shared link brings its own words and picture, which anybody may have written.</summary>
    public string? Write(string name, Func<string, string?> query)
    {
        if (!All.TryGetValue(name, out var page))
            return null;
        var picture =
            query("imgUrl") is { } own && own.StartsWith($"{server()}/", StringComparison.Ordinal) ? own : PictureOf(page.Picture);
        // The table's title stands in only when "name" is missing; an empty "name=" gives an empty
        // title.
        var title = WebUtility.HtmlEncode(query("name") ?? page.Title);
        // The query's "title" goes before the message, not into the heading. With "title=Hi" and
        // no "msg", the invite page reads "Hi There's a house with a view next to mine." Without a
        // title, Trim removes the leading space.
        var text = WebUtility.HtmlEncode($"{query("title")} {query("msg") ?? page.Text}".Trim());
        // With two dollar signs, only double braces insert a value, so the single braces of the
        // style sheet stay as they are. Title and text are already encoded here, and the picture
        // is encoded where it is inserted.
        return $$"""
            <!doctype html>
            <html lang="en">
            <meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>{{title}} · Dwellory</title>
            <style>
              body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: linear-gradient(#8E5384, #3B1839);
                     font: 20px/1.4 Fredoka, ui-rounded, system-ui, sans-serif; color: #4A2545; text-align: center }
              main { max-width: 640px; margin: 24px; padding: 24px; border: 11px solid #F7B660; border-radius: 44px; background: #FFF7E6 }
              img { width: 100%; border-radius: 24px }
              small { color: #74465E }
            </style>
            <main>
              <img alt="" src="{{WebUtility.HtmlEncode(picture)}}">
              <h1>{{title}}</h1>
              <p>{{text}}</p>
              <small>Dwellory runs only on this computer. This page does too, while the game is open.</small>
            </main>
            </html>
            """;
    }
}
