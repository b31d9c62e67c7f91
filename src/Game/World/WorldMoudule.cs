namespace Dwellory;

/// <summary>Keeps the home news, and knows when they may show themselves.</summary>
public sealed partial class WorldMoudule : ModuleBase
{
    const long POP_HOME_NEWS_INTERVAL = 12 * TimeSpan.MillisecondsPerHour;

    /// <summary>Who has come by, the latest first.</summary>
    public IReadOnlyList<SNewsList.Types.NewsListItem> NewsList { get; private set; } = [];

    static StorageCook Save => UserDataMoudule.Instance.StorageCook;

    public void StorageHomeNews(SNewsList reply) =>
        NewsList = [.. reply.NewsList.Select(static news => news.Clone()).OrderByDescending(static news => news.Time)];

    /// <summary>There are news, and the pause since they last showed has been over for a whole second.</summary>
    public bool ShouldPopHomeNewsUI() =>
        NewsList.Count > 0
        && (POP_HOME_NEWS_INTERVAL - Save.LastPopHomeNewsTime.Since(Time.UtcMilliseconds)) / 1000 < 0;

    public void SaveLastPopHomeNewsTime() => Save.LastPopHomeNewsTime = new(Time.UtcMilliseconds, POP_HOME_NEWS_INTERVAL);
}
