/*
 * Names the numbers and strings by which the game, its plug-ins and their configuration speak of
 * the same things; there are only values here, no behaviour. Each group counts for itself, so a
 * number means nothing without its group: 3 is a cancelled call, an unknown login state and the
 * permission to publish. Other types hold these numbers in plain int properties, such as
 * SDKError.err or UserInfo.status, so the compiler doesn't notice one from the wrong group. The
 * plug-in names are the keys of the configuration that PluginsInfoManager reads.
 */
namespace Nuvlet;

/// <summary>Numbers and names that the game and its outside services agree on.</summary>
public static class Constants
{
    // Kinds of services.
    [NotUsed] public const int kUnknownService = 0;
    [NotUsed] public const int kOSUtilService = 1;
    [NotUsed] public const int kPayService = 2;
    [NotUsed] public const int kUserLoginService = 3;
    [NotUsed] public const int kAdsService = 4;
    [NotUsed] public const int kDataStatService = 5;
    [NotUsed] public const int kLogService = 6;

    // How a call ended.
    public const int kErrorSuccess = 0;
    [NotUsed] public const int kErrorHasInProgress = 1;
    [NotUsed] public const int kErrorNetworkError = 2;
    public const int kErrorUserCanceled = 3;
    [NotUsed] public const int kErrorParameterError = 4;
    /// <summary>
    /// Zero means success in this group, while an unknown service, network state or kind of
    /// advertisement is 0; an SDKError made without arguments therefore says that all went well.
    /// </summary>
    public const int kErrorUnknown = 5;
    [NotUsed] public const int kErrorPluginMalformed = 6;
    [NotUsed] public const int kErrorNotSupported = 7;
    public const int kErrorChannelError = 8;
    [NotUsed] public const int kErrorNotInitialize = 9;
    public const int kErrorNotLogin = 10;
    [NotUsed] public const int kErrorTokenExpired = 11;
    [NotUsed] public const int kErrorTargetNotFound = 12;
    public const int kErrorDelayed = 13;
    [NotUsed] public const int kErrorNotReady = 14;
    [NotUsed] public const int kErrorAppleCredentialsRevoked = 15;

    // How a user stands with a login service.
    [NotUsed] public const int kLoginStatusNotLogin = 0;
    [NotUsed] public const int kLoginStatusGuestLogin = 1;
    public const int kLoginStatusUserLogin = 2;
    /// <summary>
    /// UserInfo.Decode doesn't use this for a message that lacks a login state: it gives 0, which
    /// is kLoginStatusNotLogin.
    /// </summary>
    public const int kLoginStatusUnknown = 3;

    // What a login may ask for.
    public const int kUserPermissionLoginToken = 1;
    public const int kUserPermissionBasicInfo = 2;
    /// <summary>
    /// Permissions are counted, not combined as bits: 3 is publishing, not 1 and 2 together.
    /// UserInfo.Decode reads several as a list, so "1,2" becomes [1, 2].
    /// </summary>
    public const int kUserPermissionPublish = 3;
    public const int kUserPermissionFriendList = 4;

    // Kinds of products.
    [NotUsed] public const int kProductTypeSubscript = 1;
    public const int kProductTypeConsume = 2;
    [NotUsed] public const int kProductTypeUnknown = 3;

    // What a native part of a plug-in has to tell, and to whom.
    [NotUsed] public const string kMessageReceiverName = "__PLUGIN_RECEIVER__";
    [NotUsed] public const string kMessageReceiverMethod = "OnPluginMessage";
    public const char kStructDelimiter = '\u0001';
    public const char kNativeMessageDelimiter = '\u0002';
    /// <summary>
    /// Kinds of messages begin at 1, so the 0 that MessageBase.Clear leaves in msg is none of them.
    /// </summary>
    [NotUsed] public const int kMessageTypeLoginOver = 1;
    [NotUsed] public const int kMessageTypeLogoutOver = 2;
    [NotUsed] public const int kMessageTypeRefreshUserInfoOver = 3;
    [NotUsed] public const int kMessageTypeChangePermissionOver = 4;
    [NotUsed] public const int kMessageTypePayOver = 5;
    [NotUsed] public const int kMessageTypeRestoreOver = 6;
    [NotUsed] public const int kMessageTypeConsumeOver = 7;
    [NotUsed] public const int kMessageTypeGetUnfinishedOver = 8;
    [NotUsed] public const int kMessageTypeGetProductListOver = 9;
    [NotUsed] public const int kMessageTypeAdsLoaded = 10;
    [NotUsed] public const int kMessageTypeAdsWatched = 11;
    [NotUsed] public const int kMessageTypeAdsPlayFinished = 12;
    [NotUsed] public const int kMessageTypeAdsAvailabilityChanged = 13;
    [NotUsed] public const int kMessageTypeNetworkStatusChanged = 14;

    // What is counted of a player.
    [NotUsed] public const string kEventTypePurchase = "inAppPurchase";
    [NotUsed] public const string kEventTypeLogin = "login";
    [NotUsed] public const string kEventTypeLaunch = "launchApp";

    // How urgent a report of a fault is.
    [NotUsed] public const int kUrgentLevelCrash = 1;
    [NotUsed] public const int kUrgentLevelError = 2;
    [NotUsed] public const int kUrgentLevelWarning = 3;
    [NotUsed] public const int kUrgentLevelDefect = 4;

    [NotUsed] public const int kNetworkStatusUnknown = 0;
    [NotUsed] public const int kNetworkStatusNoNetwork = 1;
    [NotUsed] public const int kNetworkStatusCellular = 2;
    [NotUsed] public const int kNetworkStatusWifi = 3;

    // Who may see what a player shares.
    [NotUsed] public const int kSocialPrivacyEveryone = 1;
    [NotUsed] public const int kSocialPrivacyFriendOnly = 2;
    [NotUsed] public const int kSocialPrivacyMeOnly = 3;

    // Advertisements: their kinds have the numbers of AD_Type.
    [NotUsed] public const int kAdsTypeUnknown = 0;
    [NotUsed] public const int kAdsTypeInterstitial = 1;
    [NotUsed] public const int kAdsTypeRewardVideo = 2;
    [NotUsed] public const int kAdsTypeCrossPromotion = 3;
    [NotUsed] public const int kAdsTypeBanner = 4;
    [NotUsed] public const int kAdsTypeOfferWall = 5;
    /// <summary>
    /// Counts the kinds from 0 to 5, unknown included, and must grow with them.
    /// </summary>
    [NotUsed] public const int kAdsTypeCount = 6;
    [NotUsed] public const float GLOBAL_AD_REQUEST_CD = 30;
    /// <summary>
    /// Only the reference is read-only; writing to an element changes it for all readers.
    /// </summary>
    public static readonly string[] Placements = ["InTheMap", "GameFailed"];

    // Plug-ins by name.
    public const string Admob = "Admob";
    public const string AdColony = "AdColony";
    /// <summary>
    /// The value is the key that is looked up, and case counts: an entry named "AudienceNetwork"
    /// would not be found.
    /// </summary>
    public const string Audience = "AudienceNetWork";
    public const string Chartboost = "Chartboost";
    public const string AppLovin = "AppLovin";
    public const string Adjust = "Adjust";
    public const string IronSource = "IronSource";
    public const string EngineAds = "EngineAds";
    public const string FaceBook = "FaceBook";
    public const string FireBase = "FireBase";
    public const string OneSignal = "OneSignal";
    public const string MAX = "MAX";
    public const string Apple = "Apple";
}

/// <summary>
/// The members have no explicit numbers, so their order decides: one inserted before Banner would
/// move Banner from 4 to 5, away from kAdsTypeBanner.
/// </summary>
public enum AD_Type { Unknown, Interstitial, RewardVideo, CrossPromotion, Banner, OfferWall, Count }

public enum AD_Event_Type { Impression, Click }

/// <summary>How far an advertisement has come.</summary>
public enum AD_PlayingProgress { Idle, Playing, Rewarded }
