using Dwellory.Tools;

namespace Game.Tests.Story;

public sealed class FirstRunTests : Newcomer
{
    [Fact(Explicit = true)]
    public void The_hand_leads_from_the_gate_to_the_fountain()
    {
        PlayOn(static () => GameMain.App.WorldGuideMgr.IsFinishedGuide(1005401), calm: 3, meets: id =>
        {
            PlaySeconds(1.6f);
            SavePicture($"Road{Seen.Count:00}_{id}");
        });
        Assert.Equal("", string.Join(' ', Seen));
    }
}
