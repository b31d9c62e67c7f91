/*
 * Grants 20 spin energy for a level and 20 for its video while one of the two messages is lost,
 * and checks that all 40 are there at once and after a restart.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Spin;

public sealed class LevelEnergyTests : HomeGame
{
    static int Energy => UserDataMoudule.Instance.SpinEnergy;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Spin_energy_of_a_level_and_of_its_video_stays_whichever_message_is_lost(bool isVideoLost)
    {
        GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, 500); // above the limit nothing refills
        Play(10);
        var before = Energy;
        var level = GameRun.Enter(LevelIds.Of(1, 1));
        foreach (var isVideo in (bool[])[false, true])
        {
            // The two flags match in one of the two rounds, so each case loses exactly one
            // message.
            Server.Fault = request => request == nameof(CSpinEnergyLevelAdd) && isVideo == isVideoLost ? WireFault.RequestLost : WireFault.None;
            new LevelSpinReward(20, 0).Grant(level, isVideo);
            Play(10);
        }
        var won = Energy - before;
        Server.Fault = static _ => WireFault.None;
        ComeBack();
        PlaySeconds(2);
        Assert.Equal((40, 40), (won, Energy - before));
    }
}
