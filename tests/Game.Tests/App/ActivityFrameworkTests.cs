/*
 * Checks the framework for timed activities against a logged-in home game: opening times, the
 * download of an activity's bundle, open rules and the lottery. Announce is the way in for the two
 * tests that need an activity; it hands the same times to the registry and to Fair, a minimal
 * activity that ignores its configuration. These tests then ask Fair about its state, while
 * downloads and rules are driven through the registry. The lottery test builds a manager of its
 * own.
 */
namespace Game.Tests.App;

public sealed class ActivityFrameworkTests : HomeGame
{
    const long Day = TimeSpan.MillisecondsPerDay;

    static ActivityModel Registry => ActivityModel.Instance;

    sealed class Fair : ActivityEntityBaseModel<Fair>
    {
        protected override void ReadConfiguration(string configJson) { }
    }

    /// <summary>Announces a fair whose times are so many milliseconds from now.</summary>
    static Fair Announce(long start, long end, long rewardEnd, bool manualEnd = false, params string[] files)
    {
        // The server's time becomes signed first, so that a negative offset can be added before
        // the sum is cast back to ulong.
        var now = (long)APIManager.Instance.GetServerTime();
        var record = new ResActivity
        {
            ActivityId = "fair",
            ActivityType = nameof(EActivityType.OPS_EVENT_TYPE_POLL),
            StartTime = (ulong)(now + start),
            EndTime = (ulong)(now + end),
            RewardEndTime = (ulong)(now + rewardEnd),
            ManualEnd = manualEnd,
            ResourcePath = { files },
        };
        // The registry learns the file names from the record, while the fair gets the same id and
        // times as direct arguments. Change both together.
        Registry.ParseActivityServerData(new() { Activities = { new ResActivity { ActivityType = "7" }, record } });
        Fair.Instance.InitFromServerData("fair", record.ActivityType, record.StartTime, record.EndTime, record.RewardEndTime, manualEnd, "", null);
        return Fair.Instance;
    }

    [Fact]
    public void An_activity_is_open_and_in_reward_strictly_between_its_times()
    {
        (long Start, long End, long RewardEnd, bool Ended, bool Open, bool InReward)[] cases =
        [
            (0, 9, 19, false, false, false),
            (-1, 1, 19, false, true, false),
            (-9, 0, 19, false, false, false),
            (-9, -1, 1, false, false, true),
            (-9, -1, 0, false, false, false),
            (-9, 9, 19, true, false, false),
        ];
        // Zero offsets test the borders, where neither state holds. With (-9, -1, 1) the end
        // passed a millisecond ago and the reward time lasts one more, so only InReward is true.
        // Such narrow cases need a server time that stands still between announcing and asking.
        Assert.All(cases, row =>
        {
            var fair = Announce(row.Start, row.End, row.RewardEnd, row.Ended);
            // The time left counts to the end whatever the state: 9 before the start and after a
            // manual end, too, and 0 rather than a negative number once it is over.
            Assert.Equal((row.Open, row.InReward, (ulong)Math.Max(0, row.End)), (fair.IsActivityOpened(), fair.IsActivityInReward(), fair.GetActivityLeftTime()));
        });
        Assert.Equal(30, Announce(-30 * Day, Day, Day).GetDayNum(0));
    }

    [Fact]
    public void An_activity_opens_when_its_bundle_has_come_and_closes_when_that_is_gone()
    {
        var name = new Dwellory.Server.BuiltContent(Dwellory.Tools.GameRun.Content).ResourceName("ui/uibuyenergy.ab");
        var fair = Announce(-Day, Day, Day, files: name);
        Assert.False(fair.IsActivityOpened());
        // The times already allow the fair, so the missing bundle alone keeps it closed until the
        // pull has brought it.
        Registry.TryPullActivityRes();
        PlayUntil(fair.IsActivityOpened);

        File.Delete(FilePathTools.persistentDataPath_Platform + "/ui/uibuyenergy.ab");
        Registry.CheckActivityResState();
        Assert.False(fair.IsActivityOpened());
    }

    [Fact]
    public void No_name_from_a_server_leads_out_of_the_download_folder()
    {
        foreach (var name in (string[])[".._.._evil_1_md5.ab", "ui_/etc/x_1_md5.ab", "ui_x_../../y_md5.ab", "_x_1_md5.ab", "x_md5.ab", "ab"])
        {
            Registry.DownLoadPost(name);
            // A refused name must still count as missing, not as downloaded.
            Assert.True(Registry.IsFileNeedDownload(name), name);
        }
        Assert.DoesNotContain(Directory.EnumerateFiles(Folder, "*.ab.*", SearchOption.AllDirectories), static file => file.EndsWith(".1") || file.EndsWith(".x"));
    }

    [Fact]
    public void Open_rules_must_all_pass()
    {
        (int[] Rules, int[] Parameters, bool Open)[] cases =
        [
            ([], [], true),
            ([1], [1000001], true),
            ([1, 2], [1000002, 2], false),
            ([2], [1], false),
            ([2, 5, 99], [3], true),
            ([3], [3600], false),
            ([4], [3600], true),
            ([5, 1], [0], false),
            ([7], [3100310], false),
        ];
        // The case [2, 5, 99] with one parameter shows that rules may outnumber parameters and
        // that 99 blocks nothing. Rules 3 and 4 give opposite answers to the same 3600.
        Assert.All(cases, static row => Assert.Equal(row.Open, Registry.CheckOpenType(row.Rules, row.Parameters, "")));
    }

    [Fact]
    public void A_lottery_can_draw_the_last_element_and_follows_its_weights()
    {
        var (lottery, chance) = (new LotteryManager(), new Random(1));
        // Asking for 50 out of three yields each element once, so draws don't repeat and the
        // surplus is ignored.
        Assert.Equal([1, 2, 3], lottery.RandomLottery(chance, 50, [1, 2, 3]).Order());
        var firsts = Enumerable.Range(0, 1000).Select(_ => lottery.ControlLottery(chance, 1, ["rare", "common", "never"], [1, 9, 0]).Single()).ToList();
        // Weights 1 to 9 make about 900 of 1000 draws common; the range allows 40 either way, and
        // the fixed seed keeps the result repeatable.
        Assert.InRange(firsts.Count(static name => name == "common"), 860, 940);
        Assert.DoesNotContain("never", firsts);
    }
}
