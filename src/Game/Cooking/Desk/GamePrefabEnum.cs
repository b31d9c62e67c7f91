namespace Dwellory;

/// <summary>What a level lends from its pool.</summary>
public enum GamePrefabEnum
{
    SmallFood = 1,
    BigFood,
    Combo3,
    Combo4,
    Combo5,
    Pay,
    Happy,
    FlyCoin,
    InstantCook,
    FlyDish,
    FlyPraise,

    // These two are only names.
    FlyCarrot,
    FlySmile,
}
