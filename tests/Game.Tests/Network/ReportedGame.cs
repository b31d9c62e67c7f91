using Game.Tests.Storage;

namespace Game.Tests.Network;

/// <summary>A game whose developers are next door.</summary>
public abstract class ReportedGame : SavedGame
{
    private protected readonly Office office = new();

    protected ReportedGame()
    {
        APIManager.NextDoor = office;
        Restart();
    }
}
