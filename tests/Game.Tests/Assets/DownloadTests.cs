/*
 * Checks DownloadManager against a host that can cut, replace, hold back or refuse its answers.
 * The constructor publishes a release, adds one bundle to the host and restarts, so every test
 * begins with version v1 loaded. Ask requests that bundle and its callback puts the result into
 * answers, while PlayUntil plays frames until the result has come. What the host shall do wrong is
 * set before the frame that sends the request.
 */
using Game.Tests.App;

namespace Game.Tests.Assets;

public sealed class DownloadTests : InstalledGame
{
    const string Name = "ui/cake.ab";
    const string Address = "/android/v1/" + Name;

    /// <summary>
    /// The pattern repeats every 256 bytes, so a resumed file joined at a wrong place has a wrong
    /// MD5, unless it is off by a multiple of 256.
    /// </summary>
    static readonly byte[] cake = [.. Enumerable.Range(0, 200_000).Select(i => (byte)(i * 7))];

    readonly List<DownloadResult> answers = [];

    public DownloadTests()
    {
        Install("first");
        Publish("first");
        host.Files[Address] = cake;
        StartAgain();
    }

    static void StartAgain(bool waitsForAnswers = true)
    {
        Restart(waitsForAnswers);
        Versions.LoadVersionFile(_ => { });
        PlayUntil(() => Versions.GetResRootVersion() == "v1");
    }

    static string Saved => FilePathTools.GetBundleLoadPath(Name);

    /// <summary>
    /// The expected MD5 is that of the right bytes, whatever the host is told to send.
    /// </summary>
    DownloadInfo Ask() => DownloadManager.Instance.DownloadInSeconds(Name, Md5(cake), info => answers.Add(info.result));

    [Fact]
    public void An_interrupted_file_goes_on_where_it_stopped_after_a_restart()
    {
        host.CutAfter = 130_000;
        var info = Ask();
        // The count of tries left starts at 3, so a lower one means that the first has failed. The
        // restart must come before the second try finishes the file.
        PlayUntil(() => info.retry < 3); // the next try begins with the next frame
        StartAgain();
        host.Questions.Clear();

        Ask();
        PlayUntil(() => answers.Count == 1);
        // The first 130,000 bytes were kept in the .temp file, so only the other 70,000 are asked
        // for.
        Assert.Equal([$"HEAD {Address}", $"GET {Address} from 130000"], host.Questions);
        Assert.Equal(cake, File.ReadAllBytes(Saved));
        Assert.False(File.Exists(Saved + ".temp"));
    }

    [Fact]
    public void Wrong_bytes_are_thrown_away_and_fetched_again()
    {
        // These zeros have the right length, so only the MD5 gives them away. The host sends them
        // once and the next try gets the real bytes. The caller hears of the success alone, not of
        // the failed try.
        host.Instead = new byte[cake.Length];
        Ask();
        PlayUntil(() => answers.Count > 0);
        Assert.Equal([DownloadResult.Success], answers);
        Assert.Equal(cake, File.ReadAllBytes(Saved));
    }

    [Fact]
    public void The_games_server_may_stand_on_another_computer()
    {
        ConfigurationController.Instance = new ConfigurationController().ServedBy("http://192.0.2.7:4567", "");
        StartAgain();
        Ask();
        PlayUntil(() => answers.Count > 0);
        Assert.Equal([DownloadResult.Success], answers);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void What_an_interrupted_download_of_a_larger_release_has_left_is_thrown_away(int moreBytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Saved)!);
        // The leftover is 200,000 or 200,005 zeros. With the first nothing remains to be fetched,
        // with the second the file is already too long, so neither can be continued and the
        // download has to begin anew.
        File.WriteAllBytes(Saved + ".temp", new byte[cake.Length + moreBytes]);
        Ask();
        PlayUntil(() => answers.Count > 0);
        Assert.Equal([DownloadResult.Success], answers);
        Assert.Equal(cake, File.ReadAllBytes(Saved));
    }

    [Fact]
    public void Everybody_who_asked_is_told_once_also_when_the_server_is_away_or_all_is_stopped()
    {
        StartAgain(waitsForAnswers: false);
        host.IsAway = true;
        // The second wish joins the download of the first and gets the same object, but each
        // callback is still called, hence two results.
        Assert.Same(Ask(), Ask());
        PlayUntil(() => answers.Count > 0);
        Assert.Equal([DownloadResult.ServerUnreachable, DownloadResult.ServerUnreachable], answers);

        answers.Clear();
        host.IsAway = false;
        // The host holds its answer back until SetResult, so the stop surely comes while the
        // request is open.
        var answer = new TaskCompletionSource();
        host.Ready = answer.Task;
        Ask();
        Stage.Step(0.02f); // it is on its way now
        DownloadManager.Instance.AbortAllDownloadTask();
        answer.SetResult();
        Ask(); // a new wish, not part of what was stopped
        PlayUntil(() => answers.Count == 2);
        // A stopped wish is reported as ServerUnreachable too, even though the host was there.
        Assert.Equal([DownloadResult.ServerUnreachable, DownloadResult.Success], answers);
    }

    [Theory]
    [InlineData("away", "HeadFileFailure")]
    [InlineData("unknown", "HeadFileFailure")]
    [InlineData("aborted", "HeadFileAbort")]
    public void A_question_for_the_size_that_gets_no_answer_is_reported_as_such(string trouble, string report)
    {
        StartAgain(waitsForAnswers: false);
        var server = new Storage.ProfileServer();
        IServerClient.Current = server;
        host.IsAway = trouble == "away";
        // Without files the host has no size to tell, which is the "unknown" case. The other two
        // never get as far as looking for the file.
        host.Files.Clear();
        // Nobody completes this task, so only the abort can end the question.
        if (trouble == "aborted")
            host.Ready = new TaskCompletionSource().Task;
        Ask();
        Stage.Step(0.02f);
        if (trouble == "aborted")
            DownloadManager.Instance.AbortDownloadTask(Name);
        PlayUntil(() => answers.Count > 0);
        Stage.Step(0.02f);
        // Further tries may repeat a report, so only the different ones are compared. None from
        // the transfer itself may be among them.
        Assert.Equal(["HeadFileStart", report], server.Reports.Distinct());
    }

    [Fact]
    public void Of_a_file_without_end_no_more_is_read_than_its_size()
    {
        // The host offers 400,000 zeros for a file of 200,000 bytes and breaks off after 300,000.
        // A reader that went by the end of the stream would run into that break.
        host.Questions.Clear();
        (host.Instead, host.CutAfter) = (new byte[cake.Length * 2], cake.Length + 100_000);
        Ask();
        PlayUntil(() => answers.Count > 0);
        // The second GET starts from 0, so the first try ended at the full size with a wrong MD5
        // and was thrown away. A broken transfer would have been continued.
        Assert.Equal([$"HEAD {Address}", $"GET {Address} from 0", $"HEAD {Address}", $"GET {Address} from 0"], host.Questions);
        Assert.Equal([DownloadResult.Success], answers);
    }

    [Fact]
    public void A_full_disk_is_told_to_the_player()
    {
        using var disk = new AlwaysFull();
        var stages = new List<string>();
        EventManager.Instance.Subscribe<DownloadFileEvent>(message => stages.Add(message.stage));
        Directory.CreateDirectory(Path.GetDirectoryName(Saved)!);
        // Writing to the .temp file follows the link to a file that is always full, so the real
        // error of the system arises without filling a disk.
        File.CreateSymbolicLink(Saved + ".temp", AlwaysFull.File);
        Ask();
        PlayUntil(() => answers.Count > 0);
        Assert.Equal([DownloadResult.Failed], answers);
        // The download is tried more than once, so the same stage may be told repeatedly.
        Assert.Equal(["DiskFullException"], stages.Distinct());
    }

    [Fact]
    public void No_server_can_write_outside_the_download_root()
    {
        TestLog.Expect("which is no bundle");
        DownloadManager.Instance.DownloadInSeconds("../../evil", Md5(cake), info => answers.Add(info.result));
        PlayUntil(() => answers.Count > 0);
        Assert.Equal([DownloadResult.Failed], answers);

        // The same name now comes in through the version list. One such bundle is enough for the
        // whole list to be refused.
        Publish("second", new TestBundle("CommonRes", "../../evil", "evil"));
        Versions.EndProtect();
        // Null means that no answer has come yet, which keeps waiting apart from the refusal,
        // false.
        bool? isLoaded = null;
        Versions.LoadVersionFile(result => isLoaded = result);
        PlayUntil(() => isLoaded is not null);
        Assert.False(isLoaded);
    }
}
