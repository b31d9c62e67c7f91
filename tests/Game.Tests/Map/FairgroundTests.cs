/*
 * Moves the clock through event weeks and compares the buildings on offer in area 300 with the
 * pieces the player holds.
 */
using Game.Tests.Activities;
using static Dwellory.Tools.CollectionRun;

namespace Game.Tests.Map;

public sealed class FairgroundTests : LevelEventGame
{
    [Fact]
    public void An_events_buildings_are_on_offer_while_it_runs_and_later_only_those_whose_pieces_are_complete()
    {
        const int roseArbour = 33002107, rosePiece = 21130002;
        Qualify();
        // One short of the five that complete the arbour: enough while the event runs, too few
        // afterwards. With the fifth it stays on offer, even beside the next event's buildings.
        Player.SetResourceAmount(rosePiece, 4, false);
        SkipTo(PetalWeek + 1);
        Assert.Equal([33002106, roseArbour, 33002108], Offered);
        SkipTo(PetalWeek + 10);
        Assert.Empty(Offered);
        Player.SetResourceAmount(rosePiece, 5, false);
        Assert.Equal([roseArbour], Offered);
        SkipTo(CloverChests + 1);
        Assert.Equal([roseArbour, 33004106, 33004107, 33004108], Offered);
    }

    static IEnumerable<int> Offered => GameMain.App.DecorationMgr.FindArea(300)!.BuildingPointDict.Values
        .Where(static point => point.EnableDecorate).SelectMany(BuildingChoice.Offered).Select(static building => building.Id);
}
