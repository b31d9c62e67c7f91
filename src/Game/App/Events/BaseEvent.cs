namespace Dwellory;

/// <summary>An event on the game's bus. Features derive their own with typed fields.</summary>
/// <param name="type">The key by which listeners get it, such as "CURRENCY_CHANGED".</param>
public class BaseEvent(string type, object[]? datas = null)
{
    public string type { get; } = type;
    [NotUsed] public object[]? datas { get; } = datas;
}

/// <summary>Some downloads have come in: what waits for resources looks again.</summary>
public sealed class DownloadFinishEvent() : BaseEvent("DOWNLOAD_FINISH");

/// <summary>A download that the next scene needs has failed.</summary>
public sealed class DownloadErrorEvent() : BaseEvent("DOWNLOAD_ERROR");
