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

    public ValueTask DisposeAsync()
    {
        GC.SuppressFinalize(this);
        return village.DisposeAsync();
    }
}
