namespace Dwellory;

/// <summary>What happens in a cooking level that can start a lesson or move it on.</summary>
public enum GGEventTypeEnum
{
    None = 0,
    LevelStart = 1,
    LevelFailed = 2,
    LevelSuccess = 3,
    CustomerShowOrder = 11,
    CustomerProduced = 12,
    AreaWorkFinished = 21,
    AreaWorkStart = 22,
    FoodDone = 31,
    FoodBurn = 32,
    DropFood = 33,
    GuideFinished = 34,
    Immediately = 41,
    TouchAny = 42,
    TouchSmallFoodButton = 43,
    TouchBigFoodButton = 44,
    TouchArea = 45,
    TouchHole = 47,
    PopLevelFailedUI = 48,
    ProvideFood = 49,
}
