namespace Dwellory.Tables;

/// <summary>Kinds of products: they choose the store's section and who hands out the goods.</summary>
public enum ProductType
{
    Diamonds = 0,
    SpinEnergy = 1,
    MoreDiamonds = 2,
    Bundle = 3,
    StarterPack = 4,
    PiggyBank = 6,
    SpecialSale = 7,
    SeasonalSpinEnergy = 8,
    BeachPartyBuildings = 9,
    BeachParty = 10,
    FailBundle = 12,
    DoubleFlower = 13,
    DailySale = 14,
    SpinEnergyPack = 15,
    GreenNotes = 16,
    SpinSpecialGift = 17,
    FriendTreeSpecialGift = 18,
    PropRush = 19,
    Halloween = 20,
}

/// <summary>What must hold before the starter pack opens. Only the levels are looked at.</summary>
public enum StarterPackOpenType
{
    PassLevel = 1,
    PlayerType = 2,
    GreaterThanRegisterTime = 3,
    LessThanRegisterTime = 4,
    LessThanLevel = 5,
}
