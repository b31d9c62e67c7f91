namespace Dwellory;

/// <summary>The boosts of a level. The player's count of each is kept as the resource of the same number.</summary>
public enum BoostTypeEnum
{
    E_SupperCook = 1,
    E_DoubleProfit,
    E_InstantCook,
    E_AddCustomer,
    E_AddTime,
    E_SmallFood,
    E_BigFood,
    E_Resurgence,
    E_AutoServe,
}
