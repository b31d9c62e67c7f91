namespace Dwellory;

/// <summary>What a machine needs and where its food goes.</summary>
public enum CookComponentTypeEnum
{
    /// <summary>Cooks what is put in; a tap puts it on a plate.</summary>
    E_ProcessRawMachine_PlateArea = 1,

    /// <summary>Cooks what is put in; a tap serves it.</summary>
    E_ProcessRawMachine_SelfArea,

    /// <summary>Cooks what is put in; a tap fills trays with it.</summary>
    E_ProcessRawMachine_FoodArea,

    /// <summary>Needs nothing and fills trays by itself.</summary>
    E_NoInputMachine_FoodArea,

    /// <summary>Needs nothing and fills plates by itself.</summary>
    E_NoInputMachine_PlateArea,

    /// <summary>Needs nothing; a tap serves what is ready.</summary>
    E_NoInputMachine_SelfArea,
}
