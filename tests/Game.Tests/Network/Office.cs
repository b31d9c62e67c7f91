/*
 * Answers the game's requests from within the test program, so that reports and documents can be
 * checked without a server. Handle notes each batch of reports with its time, looks up a document
 * for a config request and answers other requests with an empty success. IsClosed turns the
 * answers into errors.
 */
using Google.Protobuf;

namespace Game.Tests.Network;

/// <summary>The developers' end of the line, next door: it takes reports and hands out their documents.</summary>
sealed class Office : IServerNextDoor
{
    public readonly List<(DateTime Time, CSendEvents Reports)> Post = [];
    public readonly Dictionary<string, string> Documents = [];

    public bool IsClosed { get; set; }

    public IEnumerable<BiEvent> Reports => Post.SelectMany(batch => batch.Reports.BiEvents);

    public (int Errno, string Errmsg, byte[] Reply) Handle(string? token, string request, byte[] message)
    {
        // Noted before IsClosed is looked at, so Post also holds batches that were refused, and a
        // batch sent again appears twice.
        if (request == nameof(CSendEvents))
            Post.Add((Time.UtcNow, CSendEvents.Parser.ParseFrom(message)));
        if (IsClosed)
            return ((int)ErrorCode.UnknownError, "closed", []);
        return (0, "", request == nameof(CGetConfig) ? Find(CGetConfig.Parser.ParseFrom(message).Route) : []);
    }

    public IDisposable? Listen(string? token, Action<string, byte[]> hear) => null;

    /// <summary>
    /// An unknown document is no error: it comes as a success with empty Json.
    /// </summary>
    byte[] Find(string document) => new SGetConfig { Config = new() { Json = Documents.GetValueOrDefault(document, "") } }.ToByteArray();
}
