namespace Dwellory.Tables;

/// <summary>What wins a level.</summary>
public enum LevelPassType { Coin, Dish, Like, Combocoins }
