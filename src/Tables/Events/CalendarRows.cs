namespace Dwellory.Tables;

/// <summary>
/// A time that comes back: it first begins so long after the first day of 2026 (UTC), lasts a while and returns.
/// All times are seconds.
/// </summary>
public abstract class SeasonConfig
{
    public int Begin { get; set; }
    public int Length { get; set; }
    public int Every { get; set; }
}

/// <summary>An event or a special sale that the server announces. Its own tables are the file "Configs/EventConfig/{Id}".</summary>
public sealed class LiveEventConfig : SeasonConfig
{
    public string Id { get; set; } = "";
    public string Type { get; set; } = ""; // name of the event's kind
    public string SubType { get; set; } = ""; // chooses another set of art
    public int RewardLength { get; set; } // for rewards after the end
    public List<string> Bundles { get; set; } = []; // that the game must have before it opens, such as "ui/winstreak"
}

/// <summary>A promotion of one of the store's own products.</summary>
public sealed class PromotionConfig : SeasonConfig
{
    public string Id { get; set; } = "";
    public string Type { get; set; } = ""; // "BUY_GET_FREE" or "SECOND_DISCOUNT"
    public int ShopItemId { get; set; }
    public int Count { get; set; } // purchases that earn it
    public int CheaperItemId { get; set; } // what is cheaper after them
    public int BuildingPoint { get; set; } // must be built; 0 for none
}

/// <summary>A letter from the developers.</summary>
public sealed class LetterConfig
{
    public string Id { get; set; } = "";
    public int After { get; set; } // seconds after the player's first login
    public int Length { get; set; } // seconds until it is gone
    public Situation Unless { get; set; } // it isn't sent then
    public string Title { get; set; } = "";
    public string Desc { get; set; } = "";
    public string Reward { get; set; } = "";
    public string Picture { get; set; } = ""; // of content/pictures/Share.xml
    public string Coupon { get; set; } = ""; // a link to it ends the letter
}

/// <summary>News with a picture that greets the player in the world.</summary>
public sealed class AnnouncementConfig : SeasonConfig
{
    public string Id { get; set; } = "";
    public int Type { get; set; } // 0 says its own text; 1 restaurant, 2 event and 3 feature have the game's
    public int Pause { get; set; } // seconds between two showings
    public string Event { get; set; } = ""; // the event that it promises; who has all of that already isn't told
    public string Picture { get; set; } = ""; // of content/pictures/Share.xml
    public string Desc { get; set; } = "";
}

/// <summary>A code that can be redeemed once.</summary>
public sealed class CouponConfig
{
    public string Id { get; set; } = "";
    public int Until { get; set; } // seconds after the player's first login; 0 for ever
    public string Title { get; set; } = "";
    public string Desc { get; set; } = "";
    public string Reward { get; set; } = "";
}
