/*
 * Checks the countdowns of JobModule, which are started in milliseconds and read in whole seconds.
 * OnStarted adds a listener that collects the type of every job reported by JOB_COMPLETE, and the
 * tests compare that list after playing or restarting. Two jobs do more than count down: the candy
 * maker refills its stock, and a repeated report goes to the server.
 */
namespace Game.Tests.Player;

public sealed class JobTests : PlayedGame
{
    readonly List<JobType> completed = [];

    protected override void OnStarted()
    {
        // The base goes first, since it builds the tables and modules that the tests work with.
        base.OnStarted();
        EventDispatcher.Instance.AddEventListener("JOB_COMPLETE", done => completed.Add(((JobCompleteEvent)done).Job.JobType));
    }

    [Fact]
    public void A_countdown_tells_its_end_once()
    {
        Jobs.UpdateJob(JobType.Spin, 300_000);
        Assert.Equal(300ul, Jobs.GetJob(JobType.Spin)!.RemainingTime);
        Play(200);
        // Updating a running job starts it anew. The end moves from 300 to 500 seconds, so nothing
        // is heard at 498, and the job is heard once by 518.
        Jobs.UpdateJob(JobType.Spin, 300_000);
        Play(298);
        Assert.Empty(completed);
        Play(20);
        Assert.Equal([JobType.Spin], completed);
    }

    [Fact]
    public void A_countdown_goes_on_while_the_game_is_closed()
    {
        Jobs.UpdateJob(JobType.Spin, 300_000);
        Jobs.UpdateJob(JobType.FirstPay, 3_000_000);
        Play(2);
        Restart(later: TimeSpan.FromSeconds(1000));
        // Spin ended during the 1000 seconds away and reads 0, but the play that follows doesn't
        // announce it. FirstPay has about 3000 - 1002 = 1998 seconds left.
        Assert.Equal(0ul, Jobs.GetJob(JobType.Spin)!.RemainingTime);
        Assert.InRange(Jobs.GetJob(JobType.FirstPay)!.RemainingTime, 1990ul, 2000ul);
        Play(3);
        Assert.Empty(completed);

        Jobs.StopJob(JobType.FirstPay);
        // Stopping a job that is already gone must do no harm.
        Jobs.StopJob(JobType.FirstPay);
        Assert.Null(Jobs.GetJob(JobType.FirstPay));
    }

    [Fact]
    public void Less_than_a_second_shows_as_one_and_nothing_as_nothing()
    {
        // 400 milliseconds are rounded up to 1 second. The job of length 0 reads 0 and is not
        // reported as completed.
        Jobs.UpdateJob(JobType.Spin, 400);
        Jobs.UpdateJob(JobType.Candy, 0);
        Assert.Equal((1ul, 0ul), (Jobs.GetJob(JobType.Spin)!.RemainingTime, Jobs.GetJob(JobType.Candy)!.RemainingTime));
        Play(3);
        Assert.Equal([JobType.Spin], completed);
    }

    [Fact]
    public void The_candy_maker_works_on_while_the_player_is_away()
    {
        Jobs.InitAllJob();
        Assert.Equal(3, Cook.CandyMakerNum);
        Cook.CandyMakerNum = 0;
        Jobs.UpdateJob(JobType.Candy, 60_000);
        Play(2);
        Restart(later: TimeSpan.FromSeconds(30));
        // InitAllJob settles what happened while away: after 32 of 60 seconds the stock is still
        // 0, and after ten more minutes it is back at the 3 of RefillAmount.
        Jobs.InitAllJob();
        Assert.Equal(0, Cook.CandyMakerNum);
        Restart(later: TimeSpan.FromMinutes(10));
        Jobs.InitAllJob();
        Assert.Equal(3, Cook.CandyMakerNum);
    }

    [Fact]
    public void What_the_server_has_not_heard_it_is_told_every_minute()
    {
        var reports = 0;
        // The refusal keeps the report unheard, so it is repeated: 130 seconds hold two whole
        // minutes, hence 2.
        server.Other = request =>
        {
            reports += request is CSyncBagData ? 1 : 0;
            return ErrorCode.UnknownError;
        };
        Cook.HomeLevel = 2;
        Jobs.InitAllJob();
        Play(130);
        Assert.Equal(2, reports);
        Assert.Empty(completed); // it is nobody's countdown
    }

    [Fact]
    public void A_save_of_plain_ends_keeps_its_meaning()
    {
        var now = Time.UtcMilliseconds;
        // The units differ: seconds for the unlimited energy, ticks for the starter pack,
        // milliseconds for the job. Dividing by 1000 drops up to a second, hence the range from
        // 599,000. The spaces between the closing braces are needed, as two in a row would end a
        // hole in this kind of string.
        Save.FromJson($$"""
            {"StorageCook":{"unlimitEnergyEndUTCTimeInSeconds":{{now / 1000 + 600}},"starterPackBeginTime":{{Time.UtcNow.Ticks}},
             "jobData":{"6":{"jobType":6,"startTime":{{now - 5_000}},"endTime":{{now + 300_000}},"remainingTime":0} } } }
            """);
        Assert.InRange(EnergyModel.Instance.EnergyUnlimitedLeftTime(), 599_000, 600_000);
        // The saved remainingTime of 0 doesn't count; the 300 come from endTime.
        Assert.Equal(300ul, Jobs.GetJob(JobType.FirstPay)!.RemainingTime);
        Assert.Equal(now, Cook.StarterPackBeginTime.Start);
        Restart(later: TimeSpan.FromSeconds(700));
        Assert.False(EnergyModel.Instance.IsEnergyUnlimited());
    }
}
