/*
 * Holds the main body of the player's save: levels, resources, shops, ads, guides, activities and
 * open claims. Single values have setters that ignore an equal value and otherwise raise
 * LocalVersion. Records, dictionaries and lists are get-only and stay the same objects, because
 * reading and clearing work inside them. SavedField finds the members by reflection, so a
 * property's name, type and place here make up the JSON format. The last class pairs a text with a
 * time, as the value type of OtherPeriods.
 */
namespace TorvikSDK;

public sealed class StorageCook : StorageBase
{
    /// <summary>
    /// Renaming a property loses its stored value. This one is read from the key isNotDeleteTest; a
    /// key that matches no property is skipped, and the field keeps its default.
    /// </summary>
    public bool IsNotDeleteTest { get; set => Set(ref field, value); }
    public bool ConvertProfile { get; set => Set(ref field, value); }
    public int HomeLevel { get; set => Set(ref field, value); }
    public int HomeExp { get; set => Set(ref field, value); }
    public int FriendTreeLevel { get; set => Set(ref field, value); }
    public int CookingLevel { get; set => Set(ref field, value); }
    public int CandyMakerLevel { get; set => Set(ref field, value); }
    public int CandyMakerNum { get; set => Set(ref field, value); }
    public StorageList<int> UnlockedSpinIdList { get; } = new();
    public int SpinBet { get; set => Set(ref field, value); }
    public Countdown SpinBundleCDEndTime { get; set => Set(ref field, value); } // only older saves hold one
    public int FriendTreeCoins { get; set => Set(ref field, value); }
    /// <summary>
    /// Unsigned, so check before subtracting: in unchecked arithmetic 0 - 1 gives 4294967295. A
    /// negative number in the JSON makes the whole read fail with InvalidDataException.
    /// </summary>
    public uint ShieldNum { get; set => Set(ref field, value); }
    public StorageDictionary<int, int> LevelProgressDic { get; } = new();
    public StorageDictionary<int, int> MaxPassedLevelId { get; } = new();
    public StorageDictionary<int, StorageCookLevelRewardClaimState> LevelRewardClaimStateDic { get; } = new();
    public StorageDictionary<int, bool> BuildingUnlockStateDic { get; } = new();
    /// <summary>
    /// The syncForce argument asks for the prompt write that SetNow gives a single value. Without
    /// it, a change of the player's resources would only be counted and wait for a later write.
    /// </summary>
    public StorageDictionary<int, int> UserResourceDic { get; } = new(syncForce: true);
    public StorageList<int> BuildingInBag { get; } = new();
    /// <summary>
    /// Changing a field of a stored world counts by itself, because its setter goes straight to
    /// StorageManager. The record needn't be put back into the dictionary.
    /// </summary>
    public StorageDictionary<int, StorageCookWorld> WorldMap { get; } = new();
    public StorageDictionary<int, StorageCookUpgradeShop> UpgradeShop { get; } = new();
    public StorageTaskModel TaskModel { get; } = new();
    public StorageStoryModel StoryModel { get; } = new();
    public StorageTimeline Timeline { get; } = new();
    public StorageDictionary<string, int> BoostsBuyData { get; } = new();
    public StorageDictionary<string, int> BoostsFromIpaData { get; } = new();
    public StorageFailedLevelInfo FailedLevelInfo { get; } = new();
    public Countdown AdEnterGameCoolDownTime { get; set => Set(ref field, value); }
    /// <summary>
    /// A long, so ForEachTime leaves it as it is, although its name speaks of a time. AdCountDay is
    /// a Countdown and does go through that function.
    /// </summary>
    public long AdResetTime { get; set => Set(ref field, value); } // older saves have no day of the count
    public int AdSettingWatchCount { get; set => Set(ref field, value); }
    public StorageDictionary<string, int> AdVideoWatchCount { get; } = new();
    /// <summary>
    /// Times inside a dictionary belong to the stored times too: ForEachTime of this record hands
    /// its function on to the dictionary.
    /// </summary>
    public StorageDictionary<string, Countdown> AdVideoWatchTime { get; } = new();
    public int OpenStoreTimesWithoutPayment { get; set => Set(ref field, value); }
    public StorageCookRateUs RateUsData { get; } = new();
    public StorageCookLikeUs LikeUsData { get; } = new();
    /// <summary>
    /// The three starter pack values use SetNow, so a purchase or a new offer reaches the disk on
    /// the next frame and a crash soon after can't easily undo it.
    /// </summary>
    public int StarterPackBuyCount { get; set => SetNow(ref field, value); }
    public Countdown StarterPackBeginTime { get; set => SetNow(ref field, value); }
    public Countdown StarterPackLastPopTime { get; set => SetNow(ref field, value); }
    public StorageCookTopPlayer TopPlayerData { get; } = new();
    public StorageCookSpinMissionTarget SpinMissionTargetData { get; } = new();
    public Countdown LastAcceptEnergyTime { get; set => Set(ref field, value); }
    /// <summary>
    /// Time and count are stored by separate setters. Code that changes one must see to the other,
    /// since nothing here ties them together.
    /// </summary>
    public int LastAcceptEnergyCount { get; set => Set(ref field, value); }
    public Countdown FacebookLoginLastPopTime { get; set => Set(ref field, value); }
    public StorageDictionary<string, int> EnterLevelCount { get; } = new();
    public StorageDictionary<string, bool> GameGuideData { get; } = new();
    public StorageDictionary<string, bool> WorldGuideData { get; } = new();
    public StorageDictionary<string, bool> WorldGuideResumeData { get; } = new();
    public StorageDictionary<string, bool> EventResumeData { get; } = new();
    public StorageDictionary<string, bool> SpinGuideData { get; } = new();
    public StorageDictionary<int, StorageJob> JobData { get; } = new();
    public StorageStore StoreData { get; } = new();
    public Countdown LastPopHomeNewsTime { get; set => Set(ref field, value); }
    public Countdown LastAddEnergyTime { get; set => Set(ref field, value); }
    /// <summary>
    /// Whole seconds in a plain number, which ForEachTime doesn't touch. UnlimitEnergyTime holds
    /// the Countdown.
    /// </summary>
    public long UnlimitEnergyEndUTCTimeInSeconds { get; set => Set(ref field, value); } // older saves know only this of it
    public bool MusicClose { get; set => Set(ref field, value); }
    public bool PlayCG { get; set => Set(ref field, value); }
    public bool SoundEffectClose { get; set => Set(ref field, value); }
    /// <summary>
    /// Both maps of spin rewards are built with syncForce, like the resources, so that changes to
    /// them don't wait for the ordinary write.
    /// </summary>
    public StorageDictionary<int, StorageLevelSpinRewardInfo> LevelSpinRewardInfoMap { get; } = new(syncForce: true);
    public StorageDictionary<string, StorageActivityLevelSpinRewardInfo> ActivityLevelSpinRewardInfoMap { get; } = new(syncForce: true);
    public StorageOfflineSpinData OfflineSpinData { get; } = new();
    /// <summary>
    /// Only the first letter changes on the way to the JSON, and the underscore stays: the key is
    /// privacy_agreed.
    /// </summary>
    public bool Privacy_agreed { get; set => Set(ref field, value); }
    public StorageDictionary<string, StorageExtensionData> ExtensionData { get; } = new();
    public StorageDictionary<int, int> BiEvents { get; } = new();
    public StorageDictionary<string, StorageCookPromotion> PromotionDataNew { get; } = new();
    public Countdown LastPromotionPopTime { get; set => Set(ref field, value); }
    /// <summary>
    /// A text starts empty instead of null, so a new record and a cleared one look the same to
    /// readers.
    /// </summary>
    public string LastPromotionPopAppName { get; set => Set(ref field, value); } = "";
    public StorageDictionary<int, uint> AdFailTimes { get; } = new();
    public int HomeNewsCount { get; set => Set(ref field, value); }
    public bool IsSentBeInvited { get; set => Set(ref field, value); }
    public bool Renamed { get; set => Set(ref field, value); }
    public StorageDictionary<string, StorageCookSale> SaleData { get; } = new();
    public StorageDictionary<string, int> SaleDataGroupUser { get; } = new();
    public StorageDictionary<string, StorageCookChristmasCollectActivity> ChristmasCollectActivity { get; } = new();
    public StorageDictionary<string, StorageCookWinStreakActivity> WinStreakActivity { get; } = new();
    public StorageDictionary<string, StorageCookLanternFestivalActivity> LanternFestivalActivity { get; } = new();
    public StorageDictionary<string, StorageCookPiggyBankActivity> ActivityPiggyBank { get; } = new();
    public StorageDictionary<string, int> ActivityPiggyBankUserGroup { get; } = new();
    /// <summary>
    /// The small b is part of the key, day7bonus. Lookups tell upper from lower case, so Day7Bonus
    /// as a name would no longer find the stored days.
    /// </summary>
    public StorageDay7Bonus Day7bonus { get; } = new();
    public StorageFirstPay FirstPay { get; } = new();
    public StorageLevelPassGuide LevelPassGuide { get; } = new();
    public StorageStoreActivity StoreActivity { get; } = new();
    public StorageSpringChallengeActivity SpringChallengeActivity { get; } = new();
    public StorageBeachPartyActivity BeachPartyActivity { get; } = new();
    public StorageDictionary<string, StorageEasterChallengeActivity> ActivityEasterChallenge { get; } = new();
    public StorageDictionary<string, StorageGreenbackTreasureActivity> GreenbackTreasureActivity { get; } = new();
    public StorageDictionary<string, StorageCookLevelRushActivity> LevelRushActivity { get; } = new();
    public StorageDictionary<string, StorageCookPropsRushActivity> PropsRushActivity { get; } = new();
    public StorageDictionary<string, StorageActivityRestaurant> ActivityRestaurant { get; } = new();
    public StorageActivityCommon ActivityCommon { get; } = new();

    // Claims at the server, kept until they are granted here. Mails and coupons stand as Base64, and as "" once granted.
    public StorageDictionary<string, Countdown> GiftClaims { get; } = new(syncForce: true);
    /// <summary>
    /// A granted mail keeps its entry with an empty text. Finding the key therefore doesn't mean
    /// that something is still to be granted; the value must be looked at too.
    /// </summary>
    public StorageDictionary<string, string> MailClaims { get; } = new(syncForce: true);
    /// <summary>
    /// Follows the same rule as the mails: an absent code is unknown here, an empty text is a
    /// granted one, and other text is a claim still open.
    /// </summary>
    public StorageDictionary<string, string> Coupons { get; } = new(syncForce: true);

    /// <summary>By name, each as JSON: requests that pay or cost and have no answer yet.</summary>
    public StorageDictionary<string, string> OpenClaims { get; } = new(syncForce: true);

    /// <summary>Each as JSON, in the order in which they were earned: what the player is still to be told or handed.</summary>
    public StorageList<string> Dues { get; } = new(syncForce: true);

    /// <summary>How many bags the server had told this player when it told the last one that stands here.</summary>
    public uint BagsTold { get; set => Set(ref field, value); }

    /// <summary>
    /// As a Countdown, this takes part when ForEachTime changes the stored times, unlike the
    /// seconds that older saves hold.
    /// </summary>
    public Countdown UnlimitEnergyTime { get; set => Set(ref field, value); }
    /// <summary>
    /// Gives the ad counts their day. A save without this key leaves it at the default Countdown,
    /// so readers must expect that value.
    /// </summary>
    public Countdown AdCountDay { get; set => Set(ref field, value); }

    /// <summary>The run of the activity restaurant whose currency the player holds. The others keep theirs in their records.</summary>
    public string ActivityRestaurantRun { get; set => Set(ref field, value); } = "";

    /// <summary>By name: what <see cref="Periods"/> keeps.</summary>
    public StorageDictionary<string, StorageOtherPeriod> OtherPeriods { get; } = new();
}

/// <summary>What a record holds at another time.</summary>
public sealed class StorageOtherPeriod : StorageBase
{
    public string Text { get; set => Set(ref field, value); } = "";
    /// <summary>
    /// ForEachTime reaches this through OtherPeriods, so a change to all stored times includes the
    /// periods kept aside.
    /// </summary>
    public Countdown Time { get; set => Set(ref field, value); }
}
