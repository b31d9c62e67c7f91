namespace Dwellory.Tables;

/// <summary>Where the hole and the hand of a lesson's step go: the values of <see cref="GGStep.HoleBindType"/>.</summary>
public enum GGHoleBindTypeEnum
{
    FixedArea = 1,
    DropArea = 2,
    BurntArea = 3,
    CustomerPatience = 4,
    CustomerLike = 5,
    SmallFood = 6,
    BigFood = 7,
    Customer = 8,
    GameIcon = 9,
    GameTimeIcon = 10,
    GameCombo = 11,
    GameLimit = 12,
}

/// <summary>What a lesson's step does to the level: the values of <see cref="GGStep.ActionType"/>.</summary>
public enum GGStepActionTypeEnum
{
    None = 0,
    PauseGame = 8,
    ResumGame = 9,
    PauseArea = 10,
    ResumeArea = 11,
    PauseAllArea = 12,
    ResumeAllArea = 13,
    PauseCustomerQueue = 20,
    ResumeCustomerQueue = 21,
    PauseCustomer = 22,
    ResumeCustomer = 23,
    SetCustomerPatience = 24,
    ShowSmallCakeButton = 25,
    ShowBigCakeButton = 26,
    SetCustomerCount = 27,
    RecoverWastedFood = 28,
    FixCustomerPositionIndex = 30,
    ForceProduceCustomer = 33,
    ForceProduceFood = 34,
    CookAreaInstantWork = 35,
    PauseCombo = 36,
    ResumeCombo = 37,
}
