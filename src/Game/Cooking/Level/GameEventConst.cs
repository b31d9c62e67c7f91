namespace Dwellory;

/// <summary>The events of a cooking level, and what they carry.</summary>
public static class GameEventConst
{
    /// <summary>A customer got a food of the order: food id, <see cref="Customer"/>.</summary>
    public const string C_ProvideFood = "ProvideFood";

    /// <summary><see cref="Customer"/>, the combo's count.</summary>
    public const string C_Combo = "Combo";

    public const string C_GameStart = "GameStart";
    public const string C_GameEnd = "GameEnd";
    public const string C_GamePause = "GamePause";
    public const string C_GameResume = "GameResume";

    /// <summary>A customer has got everything: <see cref="Customer"/>.</summary>
    public const string C_OrderFinish = "OrderFinish";

    /// <summary>The player's own boost is used: <see cref="BoostTypeEnum"/>.</summary>
    public const string C_UseBoost = "UseBoost";

    /// <summary>A boost that a video paid for is used: <see cref="BoostTypeEnum"/>.</summary>
    public const string C_UseVideoBoost = "UseVideoBoost";

    /// <summary>A customer leaves without the whole order: <see cref="Customer"/>.</summary>
    public const string C_OrderHalfDone = "OrderHalfDone";

    /// <summary>
    /// The level begins again: the list of all <see cref="BoostTypeEnum"/> for the new try, and the list of those among
    /// them that a video has paid for.
    /// </summary>
    public const string C_GameReset = "GameReset";
}
