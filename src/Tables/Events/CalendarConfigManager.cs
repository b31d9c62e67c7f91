namespace Dwellory.Tables;

/// <summary>What happens when. Only the server reads it; the game is told.</summary>
public sealed class CalendarConfigManager(GameTables tables)
{
    public const string Path = "Configs/EventConfig/calendar";

    /// <summary>The calendar has six weeks, of which the first day is 0.</summary>
    public const int LastDay = 41;

    /// <summary>The file that holds the tables of one event.</summary>
    public static string PathOf(string eventId) => $"Configs/EventConfig/{eventId}";

    public List<LiveEventConfig> Events { get; private set; } = [];
    public List<LiveEventConfig> Sales { get; private set; } = [];
    public List<PromotionConfig> Promotions { get; private set; } = [];
    public List<LetterConfig> Letters { get; private set; } = [];
    public List<CouponConfig> Coupons { get; private set; } = [];
    public List<AnnouncementConfig> Announcements { get; private set; } = [];

    public void InitConfigs()
    {
        // A game without events is complete.
        if (tables.Texts.Read(Path) is not { Length: > 0 } text)
            return;

        using var file = TableFile.OfBundle(Path, text);
        Events = file.Rows<LiveEventConfig>("event");
        Sales = file.Rows<LiveEventConfig>("sale");
        Promotions = file.Rows<PromotionConfig>("promotion");
        Letters = file.Rows<LetterConfig>("letter");
        Coupons = file.Rows<CouponConfig>("coupon");
        Announcements = file.Rows<AnnouncementConfig>("announcement");
    }
}
