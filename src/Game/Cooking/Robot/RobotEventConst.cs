namespace Dwellory;

/// <summary>The events of a level that its robot and its books hear.</summary>
public static class RobotEventConst
{
    public const string C_GameStart = "Robot_GameStart";
    public const string C_GameEnd = "Robot_GameEnd";

    /// <summary>A customer takes a food: food id, <see cref="Customer"/>.</summary>
    public const string C_ProvideFood = "Robot_ProvideFood";

    /// <summary>A customer shows the order: <see cref="Customer"/>.</summary>
    public const string C_CustomerOrder = "Robot_CustomerOrder";

    /// <summary>A customer turns to leave: <see cref="Customer"/>.</summary>
    public const string C_CustomerLeave = "Robot_CustomerLeave";

    public const string C_CookPhaseUpdate = "Robot_CookPhaseUpdate";

    /// <summary>A try is over: level id, its report, how much it counts for the player's tier, the boosts that a win streak gave.</summary>
    public const string C_GameFinish = "Robot_GameFinish";
}
