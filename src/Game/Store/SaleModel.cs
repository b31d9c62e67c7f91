namespace Dwellory;

public sealed class SaleModel : Manager<SaleModel>
{
    /// <summary>Forgets for which group of players the offers were fetched.</summary>
    public void ResetUserGroup() { }
}
