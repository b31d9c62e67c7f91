using System.Text.Json.Serialization;

namespace Dwellory.Tables;

/// <summary>
/// The constants of the whole game. Levels open things when they are unlocked, building points when something is built on them.
/// </summary>
public sealed class GlobalConfig
{
    public int MaxUserEnergy { get; set; }
    public int EnergyRefillTime { get; set; } // seconds for each refill
    public int EnergyRefillAmount { get; set; }
    public int EnergyGemPrice { get; set; } // diamonds for a full tank

    [NotUsed] public int CoinInitialAmount { get; set; }
    public int GemInitialAmount { get; set; }
    public int BuildingCoinInitialAmount { get; set; }
    public int CandyInitialAmount { get; set; }
    public int CandyRefillAmount { get; set; } // a time in spite of its name
    [JsonIgnore] public int CandyRunSeconds => CandyRefillAmount;
    public int CandyCoolDownPrice { get; set; } // diamonds
    public int InitialFriendTreeCoin { get; set; }

    public int CurrentMapFragmentProbability { get; set; } // percent: a find belongs to the newest area
    public int TrashFragmentToDiamondAmount { get; set; }
    public int NewbspinTOfragement { get; set; } // the fragment found in the guided visit

    public int CookingUnlockCondition { get; set; } // building point, like all conditions below unless they say otherwise
    public int ShopUnlockCondition { get; set; }
    public int SystemUnlockCondition { get; set; }
    public int SpinUnlockCondition { get; set; }
    public int FakeSpin1UnlockCondition { get; set; }
    public int FakeSpin2UnlockCondition { get; set; }
    public int DailyTaskUnlockCondition { get; set; }
    public int Day7BonusUnlockCondition { get; set; }
    public int FriendTreeSpecialGiftUnlockCondition { get; set; }
    public int HourlyBonusUnlockCondition { get; set; } // level: the candy maker shows above it
    [NotUsed] public int FakeSpinUnlockCondition { get; set; }
    [NotUsed] public int FirstPayUnlockCondition { get; set; }
    [NotUsed] public int FirstPayLifeTime { get; set; }

    public int LikeUsUnlockLevel { get; set; }
    public int RateUsUnlockLevel { get; set; }
    public int FacebookLoginUnlockLevel { get; set; }
    public int AnouncementUnlockLevel { get; set; }
    [NotUsed] public int DailyBonusUnlockLevel { get; set; }
    [NotUsed] public int AchievementUnlockLevel { get; set; }
    [NotUsed] public int DailyTaskUnlockLevel { get; set; }
    [NotUsed] public int TimelineGenWinRateRefreshCD { get; set; }
    [NotUsed] public int SmallMagicFoodMaxCount { get; set; }

    public int InviteRewardSpinEnergy { get; set; }
    [NotUsed] public int InviteRewardDiamond { get; set; }
    public int InviteRewardLevel { get; set; } // the level that the invited player has to pass
    public int FBFriendEnergyDailyClaimLimitation { get; set; }
    public int SeverActivityDataFetchCD { get; set; } // seconds
    public int BoostRecommendationFailTimes { get; set; }
    public int ShopDailySaleRefreshCD { get; set; } // seconds
    public int ShopDailySaleRefreshTime { get; set; } // hour of the day, UTC
    public int GameVersion { get; set; } // 2: customers are mirrored while they walk to the right

    public int CookingMap1Level1 { get; set; }
    public int CookingMap1Level1Spin { get; set; } // spin energy for that level, in place of its usual reward
    public int FakeSpin2SpinEnergy { get; set; } // shown during the second guided wheel
    public int MainUINewbieGuide { get; set; }
    public int MainUINewbieGuideTime { get; set; } // seconds until the hand shows

    public string StarterPackPopID { get; set; } = ""; // levels joined by "#"
    public int FriendTreeSpecialGiftTime { get; set; } // seconds
    public string FriendTreeSpecialGiftReward { get; set; } = "";
    public int SpinSpecialGiftTime { get; set; } // seconds

    public int WorldGuideSupperCook { get; set; } // world guide step, like all below
    public int WorldGuideDoubleProfit { get; set; }
    public int WorldGuideInstantCook { get; set; }
    public int WorldGuideAutoServe { get; set; }
    public int WorldGuideUpgradeShop { get; set; }
    public int WorldGuideUpgradeShopTriggerLevelId { get; set; } // level
    public int WorldGuideSpinVisit { get; set; }
    public int WorldGuideSpinSteal { get; set; }
    public int WorldGuideSpinShield { get; set; }
    public int WorldGuideSpinAuto { get; set; }
    public int Map4FirstLevelId { get; set; } // level
    public int WorldGuideMap4PlayButton { get; set; }
}
