/*
 * Plays the ending story after the great lantern is bought and follows the lights of the evening
 * by their brightness. Other waiting stories are finished and guides skipped first, so that the
 * ending alone takes the stage. The lights must stay afterwards until the player enters build
 * mode.
 */
using Dwellory.Tools;
using Game.Tests.Map;

namespace Game.Tests.Story;

public sealed class EndingTests : MapGame
{
    const int GreatLantern = 3110080;

    static StoryManager Stories => GameMain.App.StoryMgr;

    /// <summary>The lights that are laid over the evening, each as bright as it shines.</summary>
    static List<float> Lights => [.. Camera.Node.GetAllInTree<Image>(hidden: false).Where(static image => image.Node.Name == "Light")
        .Select(static image => image.Node.Alpha)];

    [Fact]
    public void Dusk_falls_for_the_ending_light_after_light_answers_and_the_evening_stays_until_the_player_builds()
    {
        HomeMap.OpenUp(GreatLantern);
        HomeMap.TakeRewards();
        var ending = Config.Stories.StoryConfigDict.Values.First(static row => row.TriggerParam1 == $"{GreatLantern}").Id;
        foreach (var row in Stories.GetWaitingTriggerList().Where(row => row.Id != ending))
            Stories.SaveStoryToFinished(row.Id);
        GameMain.App.WorldGuideMgr.DebugSkipAll = true;
        Tutorial.IsSkipped = false;
        Player.SetResourceAmount(Coins, 1_000_000, true);
        Buy(GreatLantern, 1);
        PlayUntil(static () => Stories.IsRunning);
        while (Lights.Count == 0 && Pupil.TapNext())
            PlaySeconds(0.5f);

        List<int> lit = [];
        // Samples once a second until a tap is asked for. More than ten different counts, from 0
        // to the full number, show that the lights come on one after another.
        for (var second = 0; Tutorial.NextTap is null; second++)
        {
            if (second % 3 == 0)
                SavePicture($"Ending{second:00}");
            lit.Add(Lights.Count(static alpha => alpha > 0.9f));
            PlaySeconds(1);
        }
        Assert.True(lit.Distinct().Count() > 10);
        Assert.Equal(0, lit[0]);
        Assert.Equal(Lights.Count, lit[^1]);

        Pupil.Follow();
        GameRun.PlayUntilHome();
        Shoot("EndingAfter");
        // The evening outlasts the story and the confirmed window, and ends with the build button.
        Assert.NotEmpty(Lights);
        PlaySeconds(4);
        Tap("ComfirmButton");
        PlaySeconds(1);
        Assert.NotEmpty(Lights);
        Tap("BuildButton/ButtonBg");
        PlaySeconds(4);
        Assert.Empty(Lights);
    }
}
