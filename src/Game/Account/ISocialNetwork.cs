namespace TorvikSDK;

/// <summary>The social network's own library, as far as the game needs it. Its answers may come on any thread.</summary>
public interface ISocialNetwork
{
    bool IsTokenActive { get; }

    /// <summary>The player's permission to read their friends has run out.</summary>
    bool IsDataAccessExpired { get; }

    /// <summary>Asks the player for that permission again.</summary>
    void RenewDataAccess(Action done);

    /// <summary>Reads from the network; with a form, it writes.</summary>
    void Ask(string path, IReadOnlyDictionary<string, string>? form, Action<GraphResult> answer);

    /// <summary>Lets the player choose friends to invite.</summary>
    [NotUsed] void Invite(string message);

    void ShareLink(Uri link, string title, string description, Uri? picture);

    /// <summary>Sends a link to friends of the player's choice; false when the network's messenger isn't there.</summary>
    bool SendLink(string link, string picture, string pageId, string title, string subtitle, string button);
}

/// <summary>What the network has answered: JSON, or a text that says what went wrong.</summary>
public sealed record GraphResult(string RawResult, string? Error = null, bool Cancelled = false);
