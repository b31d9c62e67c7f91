namespace Dwellory;

/// <summary>What a place for food holds, and with that what a tap on it does.</summary>
public enum FoodComponentTypeEnum
{
    /// <summary>Nothing that could be used.</summary>
    E_None,

    /// <summary>One ready food; a tap serves it.</summary>
    E_OrderFood,

    /// <summary>Toppings without end; a tap puts one on a plate.</summary>
    E_ChildFood,

    /// <summary>Raw food without end; a tap puts some on a machine.</summary>
    E_RawFood,

    /// <summary>One food that a machine has made; a tap puts it on a plate.</summary>
    E_ProductionFood,
}
