namespace Dwellory;

/// <summary>What a countdown is for. The save and the server know the numbers.</summary>
public enum JobType
{
    Min = -1,
    Spin = 0, // the next spin energy
    Candy = 1,
    FriendTreeCoin = 2,
    DailySale = 3,
    SyncBagData = 4,
    Day7Bonus = 5,
    FirstPay = 6,
    FirstPayPopCD = 7,
    LevelPassGuide = 8,
    LevelPassGuidePopCD = 9,
    DailySalePurchase = 10,
    LevelPropRushBundlePopCD = 11,
    SpinSpecialGift = 12,
    FriendTreeSpecialGift = 13,

    StoreActivity_HANDSEL_MULTIPLES = 101,
    StoreActivity_SECOND_DISCOUNT = 102,
    StoreActivity_BUY_GET_FREE = 103,
    StoreActivity_BUY_GET_SPIN = 104,

    Buff_BeachParty_Double = 201,
    Buff_BeachParty_Triple = 202,
    Buff_Flower_Double = 203,

    // Pauses before an offer shows itself again
    StoreActivityPopCD_Extra = 1000,
    StoreActivityPopCD_HANDSEL_MULTIPLES = 1101,
    StoreActivityPopCD_SECOND_DISCOUNT = 1102,
    StoreActivityPopCD_BUY_GET_FREE = 1103,
    StoreActivityPopCD_BUY_GET_SPIN = 1104,
    ActivityPopCD_BeachPartyBuildingSale = 10001,
    ActivityPopCD_BeachPartySale = 10002,
    ActivityPopCD_FlowerDouble = 10003,

    Max = 10004,
}
