namespace Dwellory;

/// <summary>Where the dish of a plate goes.</summary>
public enum PlateComponentTypeEnum
{
    /// <summary>To a customer.</summary>
    E_Normal_ToOrder = 1,

    /// <summary>To a customer; machines put food on the plate by themselves.</summary>
    E_ProcessByCook_ToOrder,

    /// <summary>Into a machine: parts are put together before they are cooked.</summary>
    E_CombinedRawFood_ToMachine,
}
