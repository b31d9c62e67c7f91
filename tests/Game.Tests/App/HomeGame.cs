using Dwellory.Server;
using Dwellory.Tools;
using Game.Tests.Ui;

namespace Game.Tests.App;

/// <summary>The whole game at home, logged in at the real server, which runs in the process on the stage's clock.</summary>
public abstract class HomeGame : ShownGame
{
    protected LocalServer Server { get; private set; } = null!;

    /// <summary>Changes the server's options for all tests of a class.</summary>
    protected virtual ServerOptions Configure(ServerOptions options) => options;

    protected override void Start(KeyValueStore store) => (Server ??= new LocalServer(Folder, change: Configure)).StartGame(store);

    /// <summary>Ends the program without a word to it, and comes home again after a while.</summary>
    protected void ComeBack(TimeSpan later = default) => Server.ComeBack(later);

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }
}
