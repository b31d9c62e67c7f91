/*
 * Supplies the rows that APIConfig.Load adds to its result whatever game table is named, so these
 * requests stay routable under each ClassName. Load reads Routes once per call, joins it behind
 * the chosen game rows and turns the whole into a dictionary from request class name to APIEntry.
 * The static import of Route brings in the verb constants that the rows use. Nothing here runs on
 * its own: APIConfig.APIEntries calls Load at its first look-up and keeps that result, and code
 * that calls Load directly gets a fresh dictionary.
 */
using static TorvikSDK.Network.API.Route;

namespace TorvikSDK.Network.API;

/// <summary>Account, profile, payment, mail, gifts, activities: what every game of the platform can ask.</summary>
static class PlatformAPIConfig
{
    /// <summary>
    /// Names must be unique here and across the game tables loaded with them: a second row of the
    /// same name makes ToFrozenDictionary throw, and no route can be looked up. Paths may repeat,
    /// since the verb tells them apart: "/api/profile" is read by GET, created by POST and updated
    /// by PUT. Arguments left out mean https, 10 seconds, no packing and a login. So CVerifyPayment
    /// waits 60 seconds and may be packed, which BodyCodec does from 1025 bytes on, while CLogin
    /// needs ignoreAuth because no login exists before it.
    /// </summary>
    public static readonly Route[] Routes =
    [
        new("CHeartBeat",                GET,  "/api/heart_beat"),
        new("CGetConfig",                GET,  "/client_config", scheme: "http", ignoreAuth: true),
        new("CSendEvents",               POST, "/bi", gzip: true, ignoreAuth: true),
        new("CLogin",                    POST, "/api/account/login", timeout: 20, ignoreAuth: true),
        new("CBindFacebook",             POST, "/api/account/facebook", timeout: 20),
        new("CUnbindFacebook",           POST, "/api/account/facebook/logout"),
        new("CBindEmail",                POST, "/api/account/email"),
        new("CUnbindEmail",              POST, "/api/account/email/logout"),
        new("CBindApple",                POST, "/api/account/apple"),
        new("CUnbindApple",              POST, "/api/account/apple/logout"),
        new("CInviteFinished",           POST, "/api/account/invite_finished"),
        new("CListInvited",              GET,  "/api/account/list_invited"),
        new("CBindFirebase",             POST, "/api/account/bind_firebase"),
        new("CGetPlayerProperties",      GET,  "/api/account/player_properties"),
        new("CGetProfile",               GET,  "/api/profile"),
        new("CCreateProfile",            POST, "/api/profile", timeout: 20, gzip: true),
        new("CUpdateProfile",            PUT,  "/api/profile", gzip: true),
        new("CPreparePayment",           POST, "/api/payment/prepare", timeout: 20),
        new("CVerifyPayment",            POST, "/api/payment/verify", timeout: 60, gzip: true),
        new("CFulfillPayment",           POST, "/api/payment/fulfill", timeout: 20),
        new("CListUnfulfilledPayments",  GET,  "/api/payment/unfulfilled", timeout: 20),
        new("CCheckSubscription",        GET,  "/api/payment/subscription", timeout: 60),
        new("CSendUserComplainMessage",  POST, "/api/user_complain"),
        new("CListUserComplainMessage",  GET,  "/api/user_complain"),
        new("CCheckUserComplainMessage", GET,  "/api/user_complain/check"),
        new("CListMail",                 GET,  "/api/mail"),
        new("CClaimMail",                POST, "/api/mail/claim"),
        new("CListGifts",                GET,  "/api/gift"),
        new("CSendGifts",                POST, "/api/gift/send"),
        new("CClaimGifts",               POST, "/api/gift/claim"),
        new("CAskGifts",                 POST, "/api/gift/ask"),
        new("CReplyGifts",               POST, "/api/gift/reply"),
        new("CClaimCoupon",              POST, "/api/coupon/claim"),
        new("CGetAdMediationConfigs",    GET,  "/api/ad_mediation"),
        new("CGetActivities",            GET,  "/api/activity"),
        new("CGetResActivities",         GET,  "/api/activity/res_activity"),
        new("CListAnnouncements",        GET,  "/announcement", ignoreAuth: true),
        new("CListLeaderboard",          GET,  "/api/leaderboard"),
        new("CGetLeaderboardMeInfo",     GET,  "/api/leaderboard/me"),
        new("CListLeaderboardFriends",   GET,  "/api/leaderboard/friends"),
        new("CUpdateLeaderboard",        POST, "/api/leaderboard"),
        new("CUploadFile",               POST, "/api/helpers/upload_file", timeout: 30, gzip: true),
        new("CGetBundles",               GET,  "/api/bundle_activity"),
        new("CGetResBundles",            GET,  "/api/bundle_activity/res_bundles"),
        new("CGetNewResBundles",         GET,  "/api/bundle_activity/new_res_bundles"),
        new("CGetShopConfig",            GET,  "/api/shop"),
        new("CCheckSubPayments",         GET,  "/api/payment/check_subscription", timeout: 60),
        new("CGetTestGroups",            GET,  "/api/account/test_groups", timeout: 60),
    ];
}
