/*
 * Lists the recent visits, thefts and blocked thefts at the player's home, with WorldMoudule as
 * the source of the news. OpenWithCheck decides whether the window opens; PrivateAwake then
 * creates the pooled rows and Refresh fills them, each row by its own SetData. Opening marks the
 * notices as read, and recycling clears the rows.
 */
namespace Dwellory;

/// <summary>Who has come by: visitors, thieves, and those whom a shield has stopped.</summary>
public sealed class UIHomeNewsListController : UIWindow
{
    public const string Path = "UIHomeNews/UIHomeNewsList";

    const string Board = "UIHomeNewsList/BgImage/", List = Board + "InformationGroup/NewsGroup/PlayerList";

    /// <summary>
    /// Set in PrivateAwake before Refresh is called there, because Refresh and ClearItems both use
    /// it.
    /// </summary>
    PooledCells<UIHomeNewsListItemController> rows = null!;

    static WorldMoudule World => GameMain.App.ModuleMgr.FindModule<WorldMoudule>();

    /// <summary>The last step of the popup chain.</summary>
    public static bool OpenWithCheck()
    {
        if (!World.ShouldPopHomeNewsUI())
            return false;
        UIManager.Instance.OpenWindow<UIHomeNewsListController>();
        // The time is saved only when the window was due, so a refused check leaves the last time
        // as it was.
        World.SaveLastPopHomeNewsTime();
        return true;
    }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind(Board + "TopGroup/CloseGroup/CloseButton", Close);
        rows = new("UI/UIHomeNews/UIHomeNewsListItem", this.Part(List + "/Viewport/Content"));
        Refresh();
    }

    /// <summary>
    /// Can be called again after the news changed: it refills the rows, resets the scroll position
    /// and shows the "nobody" group just when the list is empty.
    /// </summary>
    public void Refresh()
    {
        rows.Show(World.NewsList, static (row, news) => row.SetData(news));
        this.Part<ScrollView>(List).NormalizedPosition = new(0, 1);
        this.Part(Board + "NobodyGroup").Active = World.NewsList.Count == 0;
    }

    public void ClearItems() => rows.Clear();

    protected override void OnOpenWindow(object[] objs) => GameMain.App.ModuleMgr.FindModule<ServerPushModule>().ReadedAllNotices();

    protected override void OnRecycle() => ClearItems();
}

public sealed class UIHomeNewsListItemController : Component
{
    const string Player = "ItemBackground/PlayerInformationGroup/", Kind = "ItemBackground/NewsTypeGroup/";

    /// <summary>How long ago something was, for milliseconds. What lies in the future was just now.</summary>
    public static string AgeText(double age) => (long)(age / TimeSpan.MillisecondsPerHour) switch
    {
        < 1 => Text("&key.UI_homenews_justnow", 0),
        < 24 and var hours => Text("&key.UI_homenews_hourago", hours),
        var hours => Text("&key.UI_homenews_dayago", hours / 24),
    };

    public void SetData(SNewsList.Types.NewsListItem news)
    {
        // A visit has two texts, chosen by whether its count is above zero. Types other than visit
        // and steal get the shield.
        var (icon, key) = news.NewsType switch
        {
            NewsType.VisitType => ("Common_Icon_Visit_1", news.Count > 0 ? "&key.UI_homenews_01" : "&key.UI_homenews_02"),
            NewsType.StealType => ("Common_Icon_Steal_1", "&key.UI_homenews_04"),
            _ => ("Common_Icon_Shield_Enabeld_1", "&key.UI_homenews_03"),
        };
        var head = this.Part<Image>(Player + "PlayerHeadGroup/PlayerHeadImage");
        // News without player info is shown with an empty one, so the card still gets an object.
        PlayerCard.Show(news.PlayerInfo ?? new(), head, this.Part<Label>(Player + "PlayerNameText"));
        this.Part<Label>(Player + "NewsText").Text = Text(key, news.Count);
        this.Part<Image>(Kind + "NewsTypeImage").Sprite = ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", icon);
        // The subtraction is done in double, so news ahead of the server's clock gives a negative
        // age, which reads as just now. An age of 5,400,000 ms is 1.5 hours and shows 1 hour;
        // 180,000,000 ms is 50 hours and shows 2 days.
        this.Part<Label>(Kind + "TimerText").Text = AgeText((double)APIManager.Instance.GetServerTime() - news.Time);
    }

    static string Text(string key, long count) => LocalizationManager.Instance.GetLocalizedStringWithFormat(key, $"{count}");
}
