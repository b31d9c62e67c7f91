namespace Dwellory;

/// <summary>Another player's home, shown on the player's own map.</summary>
static class GuestWorld
{
    public const int WorldId = 1;

    /// <summary>The home in a map that the server has sent; null when it holds none.</summary>
    public static StorageCookWorld? Read(string json) => GameMain.App.ClientHelper.ParseWorldFromJson(json)?.GetValueOrDefault(WorldId);
}
