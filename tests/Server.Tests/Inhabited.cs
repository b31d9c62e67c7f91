using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

/// <summary>A village with one player, who has just logged in.</summary>
public abstract class Inhabited : IAsyncLifetime
{
    private protected Village village = null!;
    private protected Client client = null!;

    public async ValueTask InitializeAsync()
    {
        village = await Village.Found();
        client = await village.Enter();
    }

    /// <summary>Starts the server anew. The player's login still counts.</summary>
    private protected async Task Restart()
    {
        await village.Restart();
        client = new Client(village.Server) { Token = client.Token };
    }

    /// <summary>What the server holds for the player now.</summary>
    private protected async Task<Bag> Bag() => (await client.Ask<SGetRestoreStatus>(new CGetRestoreStatus())).Bag;

    public ValueTask DisposeAsync()
    {
        GC.SuppressFinalize(this);
        return village.DisposeAsync();
    }
}
