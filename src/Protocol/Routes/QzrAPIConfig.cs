/*
 * Holds the game rows that APIConfig.Load takes when its class name is empty or equals
 * "QzrAPIConfig"; under any other name they are left out and only the platform's rows are sure to
 * be there. The name compared comes from nameof, so renaming this class also changes the text that
 * callers must set in APIConfig.ClassName before the first look-up.
 */
using static TorvikSDK.Network.API.Route;

namespace TorvikSDK.Network.API;

/// <summary>Wheel, raids, tree and bag: what only this game asks.</summary>
static class QzrAPIConfig
{
    /// <summary>
    /// Each row keeps the defaults of Route: https, 10 seconds, no packing, login required. A
    /// CSyncBagData body of 5000 bytes therefore travels unpacked, though it is over the 1024 of
    /// BodyCodec, until its row says gzip: true. Names are plain strings that the compiler can't
    /// check against the message classes, and one that PlatformAPIConfig also uses makes Load
    /// throw.
    /// </summary>
    public static readonly Route[] Routes =
    [
        new("CPrepareSpin",              POST, "/api/qzr/spin/prepare"),
        new("CSpin",                     POST, "/api/qzr/spin"),
        new("CGetStealLayout",           GET,  "/api/qzr/steal/layout"),
        new("CSpinEnergyLevelAdd",       POST, "/api/qzr/bag/level_add"),
        new("CFriendTokenTreeAdd",       POST, "/api/qzr/bag/tree_add"),
        new("CFriendTreeUpgrade",        POST, "/api/qzr/bag/tree_upgrade"),
        new("CSteal",                    POST, "/api/qzr/steal"),
        new("CStealHistory",             GET,  "/api/qzr/steal/history"),
        new("CGetVisitLayout",           GET,  "/api/qzr/visit/layout"),
        new("CGetTopPlayer",             GET,  "/api/qzr/spin/top_player"),
        new("CVisitHistory",             GET,  "/api/qzr/visit/history"),
        new("CDwelloryDebug",            POST, "/api/qzr/debug"),
        new("CFinishBox",                POST, "/api/qzr/visit/finish_box"),
        new("CSpinDebug",                POST, "/api/qzr/spin/debug"),
        new("CGetInit",                  GET,  "/api/qzr/bag/init"),
        new("CNewsList",                 GET,  "/api/qzr/visit/news_list"),
        new("CUseFriendToken",           POST, "/api/qzr/bag/use_friend_token"),
        new("CUnlockFriendTree",         POST, "/api/qzr/bag/unlock_friend_tree"),
        new("CGetEventRewards",          POST, "/api/qzr/bag/event_rewards"),
        new("CSyncBagData",              POST, "/api/qzr/bag/sync_bag"),
        new("CGetRestoreStatus",         GET,  "/api/qzr/bag/restore_status"),
        new("CClaimDailyTask",           POST, "/api/qzr/bag/daily_task"),
        new("CClaimShopDaily",           POST, "/api/qzr/bag/shop_daily"),
        new("CGetFriends",               GET,  "/api/qzr/steal/friends"),
        new("CClaimAdBonus",             POST, "/api/qzr/bag/ad_bonus"),
        new("CReplacePlayerData",        POST, "/api/qzr/bag/replace_player_data"),
        new("CClaimPayBonus",            POST, "/api/qzr/bag/pay_bonus"),
    ];
}
