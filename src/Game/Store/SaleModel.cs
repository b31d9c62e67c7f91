namespace Dwellory;

public sealed class SaleModel : Manager<SaleModel>
{
    /// <summary>Forgets for which group of players the offers were fetched.</summary>
    public void ResetUserGroup() { }

    /// <summary>Asks the server for special sales.</summary>
    public void RequestActivityInfosFromServer() { }

    /// <summary>Looks anew which sales have all their resources.</summary>
    public void CheckActivityResState() { }
}
