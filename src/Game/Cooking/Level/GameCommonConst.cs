namespace Dwellory;

/// <summary>Fixed values of the kitchens.</summary>
public static class GameCommonConst
{
    public const int C_SeatCount = 4;
    public const int C_EntranceCount = 2;
    public const int C_MaxCustomerCount = 4;

    /// <summary>The highest upgrade level of a kitchen item.</summary>
    public const int C_MaxUpgradeLevel = 2;

    /// <summary>The highest phase of a machine.</summary>
    public const int C_MaxPhase = 2;

    public const int C_MaxComboUICount = 5;

    /// <summary>The tip of a customer who has lost no patience, as a share of the price.</summary>
    public const float C_TipRatio = 0.2f;

    /// <summary>Customers that one boost brings in.</summary>
    public const int C_AddCustomerCountOnce = 3;

    /// <summary>A video pays for so small a part of what a boost gives: a third.</summary>
    public const int VideoShare = 3;

    /// <summary>Second chances in one try at a level.</summary>
    public const int C_MaxSecondChanceBoostTime = 3;

    [NotUsed] public const int C_GameWinParticalSystemCount = 4;
    [NotUsed] public const int C_UseSecondChanceVideoLimit = 3;

    // Seconds.
    public const float C_ClickDeltaTimeDuration = 0.4f; // between the taps of a double tap
    public const float C_CustomerHappyDuration = 2;

    // The level is about to close when no more than this is left.
    public const int C_ShowCloseTime = 5; // seconds
    public const int C_ShowCloseCustomerCount = 1;

    /// <summary>Marks objects that pulse when they are tapped.</summary>
    public const string C_DoScaleTag = "DoScale";
}
