namespace Dwellory;

public sealed partial class WorldMoudule : ModuleBase
{
    /// <summary>Who has come by, the latest first.</summary>
    public IReadOnlyList<SNewsList.Types.NewsListItem> HomeNews { get; private set; } = [];

    public void StorageHomeNews(SNewsList reply) => HomeNews = [.. reply.NewsList.OrderByDescending(news => news.Time)];
}
