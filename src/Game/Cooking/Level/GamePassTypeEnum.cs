namespace Dwellory;

/// <summary>What a level counts towards its goal.</summary>
public enum GamePassTypeEnum { E_Coin, E_Dish, E_Happy, E_ComboCoin }

/// <summary>What must not happen in a level, or what has happened.</summary>
public enum GameFailedTypeEnum
{
    E_None,
    E_Drop,
    E_Burnt,

    /// <summary>A customer has lost patience.</summary>
    E_Leave,

    E_All,
}

public static class GameFailedTypes
{
    /// <summary>Whether a level is lost when this happens.</summary>
    public static bool Forbids(this CopyConfig level, GameFailedTypeEnum mishap) =>
        (GameFailedTypeEnum)level.LevelFailType is var rule && (rule == mishap || rule == GameFailedTypeEnum.E_All);
}
