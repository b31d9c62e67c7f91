/*
 * Checks the opening film and the parser of its subtitles. The film must lead to the home scene
 * whether it is watched, skipped or missing, and must not return after a restart.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Story;

public sealed class FilmTests : BuiltGame
{
    void PlayUntilFilm()
    {
        Tutorial.IsSkipped = false;
        // Click is tried at every check, and a successful one counts as not arrived yet. The wait
        // ends in the film or, if that is not shown, at home.
        PlayUntil(static () => !GameRun.Click("AgreeButton", "PlayButton") && Scene is SceneType.CG or SceneType.World);
    }

    [Theory]
    [InlineData(false, 27, 28)]
    [InlineData(true, 0, 1)]
    public void The_film_leads_home_and_is_shown_once(bool skips, double least, double most)
    {
        PlayUntilFilm();
        var start = Time.RealNow;
        Assert.True(GameMain.App.CGVideoMgr.IsVideoPlaying);
        if (skips)
            GameRun.Tap("UICGVideo/SkipButton");
        PlayUntil(static () => Scene == SceneType.World);
        Assert.InRange(Time.RealNow - start, least, most);

        Play(120);
        Restart();
        PlayUntilFilm();
        Assert.Equal(SceneType.World, Scene);
    }

    [Fact]
    public void A_missing_film_is_logged_and_the_player_comes_home_without_it()
    {
        TestLog.Expect("UICGVideo' is missing");
        Tutorial.IsSkipped = false;
        var start = double.MaxValue;
        PlayUntil(() =>
        {
            // Destroys the film's node as soon as it appears and starts the clock there. Without
            // such a node start stays at its maximum and the range below fails.
            if (Stage.Root.FindDeep("UICGVideo") is { } film)
            {
                film.Destroy();
                start = Time.RealNow;
            }
            return !GameRun.Click("AgreeButton", "PlayButton") && Scene == SceneType.World;
        });
        Assert.InRange(Time.RealNow - start, 0, 5);
        Assert.True(UserDataMoudule.Instance.StorageCook.PlayCG);
    }
}

public sealed class SubtitleTests
{
    [Fact]
    public void Subtitles_are_read_past_faulty_lines_and_handed_out_by_time()
    {
        var subtitles = new CGSubtitleParser(
            "title\n1\nno time\n00:00:01,500 --> 00:00:04,000\nOne\rTwo\r\n\n2\n00:00:05.0 --> 00:00:06.0\nLast");
        string? At(float time) => subtitles.GetForTime(time)?.Text;
        // A subtitle holds from its start up to but not including its end: at 4 the first is over,
        // the gap gives an empty text, and after the last comes null.
        Assert.Equal(["", "One\r\nTwo\r\n", "", "Last", null], (string?[])[At(1), At(1.5f), At(4), At(5.5f), At(6)]);
    }
}
