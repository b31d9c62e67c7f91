/*
 * Checks the rules behind the ads without going through each offer: when a video or interstitial
 * may play, what its caller hears, how owed spin energy is settled, and how remote settings and
 * posters are taken in. The tests call the managers directly and use the local server, clock and
 * mediation to bring about cooldowns, lost requests and failed ads. State builds up within a test,
 * so its later steps count on the earlier ones. The base class has already passed level 22 and
 * loaded both kinds of ads when a test begins.
 */
using Dwellory.Tools;
using static Quenlo.InterstitialEnumeration;
using static Quenlo.RewardedVideoPositionEnum;

namespace Game.Tests.Plugins;

/// <summary>
/// Time is moved with Server.Skip, so cooldowns and daily limits are reached exactly and without
/// waiting.
/// </summary>
public sealed class VideoRuleTests : VideoGame
{
    /// <summary>
    /// The order of the rows is part of the test, since each changes just what separates it from
    /// the row before. Pairs of rows mark a limit from both sides: a video refused after 599,000 ms
    /// and allowed 1,000 ms later has a cooldown of ten minutes.
    /// </summary>
    [Fact]
    public void The_gates_refuse_by_the_first_rule_that_fails()
    {
        Func<bool> video = static () => Rules.ShouldShowRV(E_CloseStore, withBI: true);
        Func<bool> popup = static () => Rules.ShouldShowInterstitial(E_PopupClose, withBI: true);
        Func<bool> back = static () => Rules.ShouldShowInterstitial(E_Background, withBI: true);

        // Each row goes on from the one before. An empty reason stands for yes.
        (Action Change, Func<bool> Gate, string Reason)[] rows =
        [
            (() => Reach(8), video, "videos are locked"),
            (() => Reach(9), video, ""),
            (() => Rules.isRewardedVideoBanned = true, video, "banned"),
            (() => (Rules.isRewardedVideoBanned, Machine.IsOnline) = (false, false), video, "none is loaded"),
            (() => (Machine.IsOnline, Account.RevenueUSDCents) = (true, 250), video, "not left often enough"),
            (() => Player.StorageCook.OpenStoreTimesWithoutPayment = 5, video, ""),
            (() => Model.AddRewardedVideoWatchCount(E_CloseStore), video, "cools down"),
            (() => Pass(599_000), video, "cools down"),
            (() => Pass(1000), video, ""),
            (() => Player.StorageCook.AdVideoWatchCount["9"] = 3, video, "limit today"),
            (() => Pass(86_400_000), video, ""),
            (() => Model.AddRewardedVideoWatchCount(E_CloseStore), video, "cools down"),
            (() => Pass(86_400_000), video, ""),
            (() => Model.SetDebugUserGroup(2), video, "limit today"),

            (() => Model.SetDebugUserGroup(0), popup, "interstitials are locked"),
            (() => Reach(60), popup, ""),
            (() => Account.RevenueUSDCents = 499, popup, "has paid"),
            (() => (Account.RevenueUSDCents, Rules.isInterstitialBanned) = (498, true), popup, "banned"),
            (() => (Rules.isInterstitialBanned, Rules.SkipsNextInterstitial) = (false, true), popup, "left out"),
            (() => Show(() => Rules.TryShowRewardedVideo(E_GameWin, null), 120_000), popup, "has just played"),
            (() => Pass(1), popup, "left out"),
            (() => Show(() => Rules.TryShowInterstitial(E_PopupClose), 300_000), popup, "left out"),
            (() => Rules.RecordBackgroundTime(), back, "hardly away"),
            (static () => { }, popup, "cools down"),
            (() => Pass(29_999), back, "hardly away"),
            (() => Pass(1), back, ""),
            (() => Pass(29_999), popup, "cools down"),
            (() => Pass(1), popup, ""),
        ];
        var said = "";
        // Each gate is asked with withBI set and tells its reason through the log, which is the
        // only place to read it.
        DebugUtil.Sink = line => said += line + "\n";
        foreach (var (index, (change, gate, reason)) in rows.Index())
        {
            change();
            // Emptied after the change and before the gate, so that lines logged by the change
            // itself can't pass for the reason.
            said = "";
            // A yes is right only for an empty reason. A no needs a reason, and the log must
            // contain it, so a refusal by the wrong rule fails as well.
            Assert.True(gate() ? reason == "" : reason != "" && said.Contains(reason), $"Row {index} expects '{reason}'; the log says '{said}'.");
        }

        // Sets the progress rather than only raising it: the first row goes down to 8 from the 22
        // passed at the start.
        static void Reach(int passed) => Player.PassLevel(1, LevelIds.Of(1, passed));
        void Pass(long milliseconds) => Server.Skip(TimeSpan.FromMilliseconds(milliseconds));
        // Counts thenPass from the moment the ad was asked for and not from its end. If playing
        // and reloading took 5,000 of 120,000 ms, only 115,000 are skipped, and the row after it
        // lands on 120,001.
        void Show(Func<bool> show, long thenPass)
        {
            var start = Time.UtcMilliseconds;
            Assert.True(show());
            PlayUntil(static () => Sheet.Shown is null);
            WaitForLoad();
            Pass(start + thenPass - Time.UtcMilliseconds);
        }
    }

    /// <summary>
    /// Runs through five endings: tapped through, closed early, left by Escape, failed to display
    /// and lapsed. The first four answer the caller once and count as a view, even without a
    /// reward; the lapsed one refuses at once, gives no answer and counts nothing.
    /// </summary>
    [Fact]
    public void However_a_video_ends_its_own_caller_hears_once_and_the_game_goes_on()
    {
        var speaker = TorvikSDK.Audio.AudioManager.Instance;
        var tune = ResourcesManager.Instance.LoadResource<Sound>("Audios/Sound/sfx_break_apple")!;
        // A looping tune can't end by itself, so a change of its paused state comes from the ad.
        var music = speaker.GetMusicAudio(speaker.PlayMusic(tune, loop: true))!;
        var answers = new List<bool>();
        (MediationFault Fault, Action During, bool[] Answers, int Views)[] endings =
        [
            (MediationFault.None, static () => Tap("Sheet/Picture"), [true], 1),
            (MediationFault.None, static () => Tap("Sheet/close"), [false], 1),
            (MediationFault.None, static () => Press(Key.Escape), [true], 1),
            (MediationFault.FailedToDisplay, static () => { }, [false], 1),
            (MediationFault.Lapsed, static () => { }, [], 0),
        ];
        foreach (var (fault, during, expected, views) in endings)
        {
            // A day later both the cooldown and the count of views start afresh, which is why each
            // ending expects a count of its own.
            Server.Skip(TimeSpan.FromDays(1));
            answers.Clear();
            LocalMediation.Instance.NextFault = fault;
            Assert.Equal(views > 0, Rules.TryShowRewardedVideo(E_GameWin, (isEarned, _) => answers.Add(isEarned)));
            // Checked while the ad is up. A video that fails to display has paused the music but
            // left the time running; a lapsed one has touched neither.
            Assert.Equal((views > 0, fault == MediationFault.None ? 0 : 1), (music.paused, Time.Scale));
            // While a sheet is shown, an interstitial must be refused. Without one the condition
            // stops at its first half and asks for nothing.
            Assert.False(Sheet.Shown is not null && AdsManager.Instance.PlayInterstitial(null, null));
            during();
            // Makes the next load fail, so the wait ends only if loading is tried again.
            LocalMediation.Instance.NextFault = MediationFault.NoFill;
            WaitForLoad();
            Assert.Equal(expected, answers);
            Assert.Equal((views, views > 0), (Model.GetRewardedVideoWatchCount(E_GameWin), Rules.IsRewardVideoInCD(E_GameWin)));
            Assert.Equal((false, 1), (music.paused, Time.Scale));
            Assert.NotNull(Aim.At("BuildButton/ButtonBg"));
        }

        Assert.True(Rules.TryShowRewardedVideo(E_GameWin, null));
        WaitForLoad();
        // The last row has left the list empty, so an entry here would mean that a caller from an
        // earlier video was called again.
        Assert.Empty(answers);
    }

    [Fact]
    public void After_a_reward_that_fails_there_is_another_video()
    {
        TestLog.Expect("no reward");
        // The exception comes out of the caller's own reward code; the wait below ends only if the
        // video is still cleaned up and the next one loaded.
        Assert.True(Rules.TryShowRewardedVideo(E_GameWin, static (_, _) => throw new InvalidOperationException("no reward")));
        Tap("Sheet/Picture");
        WaitForLoad();
    }

    /// <summary>
    /// Entry 0 of the storage holds the number of rewards still owed. It goes up when a reward is
    /// earned and back to 0 when the server answers, be it with a payment or a refusal.
    /// </summary>
    [Fact]
    public void Spin_energy_of_videos_is_owed_until_the_server_pays_or_refuses_it()
    {
        var (energy, bonuses) = (Player.SpinEnergy, AdShowModel.Instance);
        List<ulong> reported = [];
        Server.Reported += batch => reported.AddRange(batch.BiEvents
            .Where(static report => report.PayloadType == nameof(BiEventQZR))
            .Select(static report => BiEventQZR.Parser.ParseFrom(report.Payload).ItemChange)
            .Where(static change => change is { Reason: ItemChangeReason.Ads }).Select(static change => change.Current));
        // Only the claim gets lost while other requests go through, so the reward stays owed and
        // the balance unchanged.
        Server.Fault = static name => name == nameof(CClaimAdBonus) ? WireFault.RequestLost : WireFault.None;
        bonuses.ClaimAdReward(E_MainScene, null, canOneMore: false);
        PlaySeconds(5);
        Assert.Equal((energy, 1u), (Player.SpinEnergy, bonuses.GetStorage()[0]));

        Server.Fault = static _ => WireFault.None;
        ComeBack();
        PlaySeconds(3);
        // Fetched again after the return, so that the checks look at the current instance.
        bonuses = AdShowModel.Instance;
        Assert.Equal((energy + 20, 0u), (Player.SpinEnergy, bonuses.GetStorage()[0]));

        // The second one is earned before the first is answered.
        bonuses.ClaimAdReward(E_MainScene, null, canOneMore: false);
        bonuses.ClaimAdReward(E_MainScene, null, canOneMore: false);
        PlaySeconds(1);
        // Two rewards of 20 come on top of the first: 20 + 2 x 20 = 60, with none lost although
        // both claims overlap.
        Assert.Equal((energy + 60, 0u), (Player.SpinEnergy, bonuses.GetStorage()[0]));

        bonuses.SetRewardTimes(E_MainScene, 6);
        bonuses.CheckClaimAdBonus();
        PlaySeconds(1);
        // The server refuses the six claimed at once: nothing is paid, and the debt is dropped
        // rather than asked for again.
        Assert.Equal((energy + 60, 0u), (Player.SpinEnergy, bonuses.GetStorage()[0]));

        PlayUntil(() => reported.Count > 0);
        // The report's Current is the balance before the payment, hence the amount from the start
        // of the test.
        Assert.Equal((ulong)energy, reported[0]);
    }

    /// <summary>
    /// Three answers follow each other. A setting may be an object or a string holding JSON, and
    /// one that can't be read leaves the earlier value standing: 7 and 4 remain from the first
    /// answer, while 3 comes from the second.
    /// </summary>
    [Fact]
    public void Remote_settings_count_at_once_and_unreadable_ones_never()
    {
        Fetch("""
            { "ad/config": "{\"ADRewardLevel\":7}", "ad/global": { "Admob": 4 }, "ad/reward_video_group": { "configrewardad": [
                { "id": 1, "limitPerDay": 2, "limitPerDayCoeffect": [5, 10] }, { "id": 6, "limitPerDay": 9 }, { "id": 1001, "limitPerDay": 1 } ] } }
            """);
        Fetch("""{ "ad/config": [], "ad/interstitial": { "1": { "ShowInterval": 3 } }, "ad/reward_video_group": "{" }""");
        Fetch("no document");
        Assert.Equal((7, 3, 4), (Model.AdConfig!.ADRewardLevel, Model.AdSettingConfigs[1].ShowInterval, Nuvlet.AdConfig.Instance.AdWeight["Admob"]));
        Model.AddRewardedVideoWatchCount(E_MainScene);
        // The cap of 9 comes from the entry with id 6. The view was added for one place and is
        // read at the other, so the two share a count.
        Assert.Equal((9, 1), (Model.GetRewardedVideoWatchCap(E_MainScene), Model.GetRewardedVideoWatchCount(E_GameWin)));
        Assert.False(AdShowModel.Instance.ClaimAdReward(E_MainScene, null, canOneMore: false));

        Account.RevenueUSDCents = 99;
        Fetch("{}");
        // The empty document replaces no setting, yet the cap drops to 1, the limit of entry 1001,
        // because the player's revenue has changed.
        Assert.Equal(1, Model.GetRewardedVideoWatchCap(E_MainScene));

        Stage.Store.Set(AdLogicModel.AD_USERGROUP_REWARD_KEY, "damaged");
        Model.SetAdConfig();
        // A stored value that can't be read is deleted, and the cap falls back to 5.
        Assert.Equal((5, false), (Model.GetRewardedVideoWatchCap(E_MainScene), Stage.Store.Has(AdLogicModel.AD_USERGROUP_REWARD_KEY)));

        void Fetch(string json)
        {
            Serve(json);
            Model.GetRemotoConfig();
            Play(5);
        }
    }

    [Fact]
    public void The_poster_shows_once_from_its_level_on_and_what_is_no_poster_never()
    {
        var posters = PromotionManager.Instance;
        // The poster can be shown only once its picture has arrived, so the refusal that follows
        // is due to the level alone.
        PlayUntil(() => posters.PromotionApps is [var app] && app.FindPicture() is not null);
        Assert.False(posters.CheckPromotion());
        Player.PassLevel(1, LevelIds.Of(1, 29));
        Assert.True(posters.CheckPromotion());
        var page = "";
        // Stands in for the browser: it keeps the address and reports success if there was one.
        Machine.Settings.Browser = address => (page = address) != "";
        Tap("Promotion/Play");
        Shoot("poster");
        var text = "";
        Flow.Run(async () => text = await Wait.For(PromotionManager.GetAsync(page)));
        PlayUntil(() => text is not "");
        Assert.Contains("Veraz", text);
        Tap("Promotion/close");
        Server.Skip(TimeSpan.FromDays(2));
        Assert.False(posters.CheckPromotion());
        Play(5);

        var own = posters.PromotionApps[0];
        // Only A and B can be shown. The others fail by platform, by a picture address that leads
        // to a page, and by a page address that is a local file.
        Serve($$"""
            { "popUpLevel": 1, "maxPopTimes": 9, "cooldownMinutes": 60, "apps": [
              { "appName": "B", "priority": 3, "platforms": [3], "iconURL": "{{own.iconURL}}", "url": "{{own.url}}" },
              { "appName": "A", "priority": 2, "platforms": [3], "iconURL": "{{own.iconURL}}", "url": "{{own.url}}" },
              { "appName": "elsewhere", "platforms": [1], "iconURL": "{{own.iconURL}}", "url": "{{own.url}}" },
              { "appName": "no picture", "platforms": [3], "iconURL": "{{own.url}}", "url": "{{own.url}}" },
              { "appName": "no page", "platforms": [3], "iconURL": "{{own.iconURL}}", "url": "file:///etc/passwd" } ] }
            """);
        posters.RequestPromotionConfig();
        PlaySeconds(1);
        // An answer without apps must leave the list as it is, since A and B are still expected
        // below.
        Serve("{}");
        posters.RequestPromotionConfig();
        PlaySeconds(1);
        // The lower priority number comes first, and the cooldown belongs to each poster: B
        // follows A at once, then both rest until the 60 minutes are over and A returns.
        foreach (var expected in (string[])["A", "B", "none for an hour", "A"])
        {
            if (expected.StartsWith("none", StringComparison.Ordinal))
            {
                Assert.False(posters.CheckPromotion());
                Server.Skip(TimeSpan.FromHours(1));
                continue;
            }
            Assert.True(posters.CheckPromotion());
            Assert.Equal(expected, Windows.GetOpenWindow<PromoController>()!.Part<Label>("Promotion/Title/Text").Text);
            Tap("Promotion/close");
        }
    }
}
