using System.Text;

namespace Dwellory;

/// <summary>A link of the game's own scheme that was opened. Its query is taken as it is written.</summary>
public sealed record LinkActivation(
    string Uri, string RawQueryString, System.Collections.Specialized.NameValueCollection QueryString);

/// <summary>
/// Where links come from: the start option "--link", also of a second program with the same data folder, and taps in letters and
/// replies.
/// </summary>
public sealed class LinkSource : Manager<LinkSource>
{
    public const string Scheme = "dwellory://";

    const float LookEvery = 1; // seconds

    float sinceLook;

    public event Action<LinkActivation>? LinkActivated;

    /// <summary>The link that the game was started with. It is raised like any other, once everybody listens.</summary>
    public LinkActivation? StartLink { get; private set; }

    public void StartWith(string address)
    {
        StartLink = Parse(address);
        Stage.Post(() => Open(address));
    }

    static string HandedOver => Path.Combine(Machine.DataFolder, "link");

    /// <summary>Leaves a link to the game that runs with this data folder already.</summary>
    public static void HandOver(string address) => WholeFile.Write(HandedOver, Encoding.UTF8.GetBytes(address));

    protected override void OnUpdate(float seconds)
    {
        if ((sinceLook += seconds) < LookEvery)
            return;
        sinceLook = 0;
        if (!File.Exists(HandedOver))
            return;
        var address = Encoding.UTF8.GetString(WholeFile.Read(HandedOver));
        WholeFile.TryDelete(HandedOver);
        if (Parse(address) is { } link)
            LinkActivated?.Invoke(link);
    }

    /// <summary>Follows a link: our own scheme stays in the game, a web page goes to the browser, all else is ignored.</summary>
    public void Open(string address)
    {
        if (Parse(address) is { } link)
            LinkActivated?.Invoke(link);
        else if (Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is "http" or "https")
            Machine.OpenPage(address);
    }

    static LinkActivation? Parse(string address)
    {
        if (!address.StartsWith(Scheme, StringComparison.OrdinalIgnoreCase))
            return null;
        var query = address.Split('#')[0].Split('?', 2) is [_, var rest] ? rest : "";
        return new LinkActivation(address, query, query == "" ? [] : Utils.ParseQueryString(query));
    }
}
