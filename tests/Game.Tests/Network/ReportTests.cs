/*
 * Checks how BIManager gathers events, sends them in batches, retries, and keeps them over a
 * restart. The tests send events or restart the game, let game time pass with Play, and then read
 * the office: Post holds the batches with their times, Reports the single reports. What kind of
 * event a report carries is known only after its payload is parsed as BiEventCommon.
 */
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace Game.Tests.Network;

public sealed class ReportTests : ReportedGame
{
    static BIManager Reports => BIManager.Instance;

    [Fact]
    public void Reports_travel_together_and_tell_whose_they_are()
    {
        Common.Name = "Ada";
        // Counting from 1 sends 299 events; with the one for the ended session that makes 300, or
        // 128 + 128 + 44.
        for (var i = 1; i < 300; i++)
            Reports.SendCommonGameEvent(CommonGameEventType.LoginStart);

        Play(30);

        // The first start also ends the session that never was.
        Assert.Equal([128, 128, 44], office.Post.Select(batch => batch.Reports.BiEvents.Count));
        // Pairs each batch with the one after it, so that the gaps are measured and not the times
        // themselves.
        Assert.All(office.Post.Zip(office.Post.Skip(1)), pair => Assert.InRange((pair.Second.Time - pair.First.Time).TotalSeconds, 8, 8.3));
        Assert.All(office.Reports, report => Assert.Equal(("Ada", "BiEventCommon"), (report.Common.PlayerName, report.PayloadType)));
        Assert.DoesNotContain(office.Reports, report => report.Common.DeviceLanguage == "en"); // but "English"
    }

    [Fact]
    public void A_refused_batch_is_sent_again_after_longer_and_longer_pauses_and_then_dropped()
    {
        office.IsClosed = true;
        Reports.SendCommonGameEvent(CommonGameEventType.LoginStart);

        Play(120);

        // Six posts leave five pauses, each twice as long as the one before, 62 seconds together.
        var pauses = office.Post.Zip(office.Post.Skip(1), (first, second) => Math.Round((second.Time - first.Time).TotalSeconds));
        Assert.Equal([2, 4, 8, 16, 32], pauses);
    }

    [Fact]
    public void Reports_survive_the_end_of_the_program()
    {
        Reports.SendCommonGameEvent(CommonGameEventType.DeepLink, "home");
        Play(3);
        Restart();
        _ = Reports;
        Play(10);

        // The office outlives the restart, so its list covers both runs; the parameter "home"
        // tells this event from others.
        Assert.Contains(office.Reports, report => BiEventCommon.Parser.ParseFrom(report.Payload).CommonGameEvent is { Params: ["home"] });
    }

    [Fact]
    public void A_session_outlasts_a_short_pause()
    {
        _ = Reports;
        Play(60);
        foreach (var minutes in (int[])[10, 40])
        {
            Restart(later: TimeSpan.FromMinutes(minutes));
            _ = Reports;
            Play(60);
        }

        var sessions = office.Reports.Select(report => BiEventCommon.Parser.ParseFrom(report.Payload).SessionEvent).OfType<SessionEvent>();
        // The second session lasts 12 minutes: 1 played, 10 away, 1 played. So the pause of 10
        // minutes belongs to it, while that of 40 ends it. The 0 is the empty session closed at
        // the first start.
        Assert.Equal([0, 12], sessions.Select(session => Math.Round((session.SessionEndTime - session.SessionStartTime) / 60_000.0)));
    }

    [Fact]
    public void Ever_the_same_fault_does_not_flood_the_developers()
    {
        TestLog.Expect("Error Type");
        for (var i = 0; i < 20; i++)
            Reports.SendException(new InvalidOperationException("broken", new IOException("because of this")), 0);
        Play(10);

        var errors = office.Reports.Select(report => BiEventCommon.Parser.ParseFrom(report.Payload).ErrorEvent).OfType<ErrorEvent>().ToList();
        // Twenty exceptions with an inner one each would make 40 events, but only 11 arrive. The
        // first two show that the outer exception is reported before its cause.
        Assert.Equal(11, errors.Count);
        Assert.Equal(["System.InvalidOperationException", "System.IO.IOException"], errors.Take(2).Select(error => error.Errno));
    }
}
