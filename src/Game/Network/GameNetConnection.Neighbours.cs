/*
 * Sends the wheel, visit and raid requests through Request and hands each reply to the module that
 * owns its state: Wheel, Raids, Visits or the news store. Nothing here waits; a method returns at
 * once and the outcome comes through a callback, an event or the module. Spins, raids and ended
 * visits carry a claim, which Request settles before the reply handler runs. An owed trip is
 * dropped in Wheel when its home can't be shown or when the server knows of none, and stays after
 * other errors.
 */
namespace Dwellory;

/// <summary>The wheel, and what it leads to: visits, raids and the news from home.</summary>
public sealed partial class GameNetConnection
{
    static StealModule Raids => StealModule.Instance;
    static VisitFriendMoudule Visits => VisitFriendMoudule.Instance;

    /// <summary>Asks what is on the wheel for a home that has come so far. Needs the rules of <see cref="RequestInitData"/>.</summary>
    public void RequestSpinList(Action<bool>? callBack, bool waitLoading)
    {
        var home = new UnlockCondition { HomeLevel = (uint)Player.HomeLevel };
        foreach (var point in Wheel.PrepareCheckBuildingPointIdList ?? [])
            home.BuildingNodes.Add(
                new NodeStatus { NodeId = (ulong)point, NodeUnlock = GameMain.App.DecorationMgr.IsPointUnlocked(point) });

        Request<CPrepareSpin, SPrepareSpin>(
            new CPrepareSpin { AreaId = (uint)GameMain.App.DecorationMgr.GetMaxAreaId(), UnlockCondition = home },
            reply =>
            {
                // Only spin energy is taken from this bag, without OnBagUpdate: shields, friend
                // coins, the tree and the count of bags told stay as they are.
                Wheel.SetReelList(reply.ReelList);
                Player.SetResourceAmount(ConstDefine.RESOURCE_SPIN_ENERGY_ID, (int)reply.Bag.SpinEnergy, true);
                Wheel.LocalSpinEnergy = (int)reply.Bag.SpinEnergy;
                JobModule.Instance.UpdateJob(JobType.Spin, reply.RemainTime);
                callBack?.Invoke(true);
            },
            () => callBack?.Invoke(false),
            coverAfter: waitLoading ? 0 : null);
    }

    /// <summary>Turns the wheel. The ticket's cost is taken already; the window looks at the module for the result.</summary>
    public void RequestSpin(SpinTicket ticket) => Request<CSpin, SSpin>(
        new CSpin { MultipleCount = (uint)ticket.Bet },
        reply => TakeSpin(ticket, reply),
        () => Wheel.OnSpinFailed(ticket),
        claim: ticket.Claim);

    /// <summary>
    /// The debug reply is read again as an SSpin from its bytes, so that both kinds of spin share
    /// TakeSpin. This holds only while the two messages number and type their fields alike.
    /// </summary>
    public void RequestDebugSpin(SpinTicket ticket, SpinType spinType) => Request<CSpinDebug, SSpinDebug>(
        new CSpinDebug { MultipleCount = (uint)ticket.Bet, SpinType = spinType },
        reply => TakeSpin(ticket, SSpin.Parser.ParseFrom(Google.Protobuf.MessageExtensions.ToByteArray(reply))),
        () => Wheel.OnSpinFailed(ticket),
        claim: ticket.Claim);

    static void TakeSpin(SpinTicket ticket, SSpin reply)
    {
        // Read before the wheel takes the reply, because the events below need the amounts from
        // before. The claim is settled by then, so whatever that changed is already included.
        var (shields, energy) = (Player.ShieldNum, Player.SpinEnergy);
        Wheel.OnResponseSpinResult(ticket, reply);

        var reason = SpinModule.Reason(ticket.Bet);
        if (shields < reply.Bag.Defense)
            DIZE.SendItemChangeEvent(Item.Sheild, reply.Bag.Defense - shields, shields, reason);
        // The cost is added to the rise: from 40 to 50 with a cost of 5, the event tells of 15 won
        // on top of 40. Without a rise nothing is reported.
        if (energy < Player.SpinEnergy)
            DIZE.SendItemChangeEvent(Item.Spin, Player.SpinEnergy - energy + ticket.Cost, (ulong)energy, reason);
    }

    /// <summary>Asks whose home the next visit leads to: the same player again, or anybody for an id below 1.</summary>
    public void RequestTopPlayer(int playerId) =>
        Request<CGetTopPlayer, SGetTopPlayer>(new CGetTopPlayer { TopPlayerId = (uint)Math.Max(0, playerId) }, reply =>
        {
            // Without a failure handler, an error is only logged: the former target stays and no
            // event is sent. The time saved is that of the answer, not of the question, and the
            // event comes last so that listeners find the save up to date.
            Wheel.SetTopPlayer((int)reply.PlayerId, reply.PlayerInfo);
            var save = Player.StorageCook.TopPlayerData;
            save.TopPlayerId = (int)reply.PlayerId;
            save.LastRequestTopPlayerTime = new(Time.UtcMilliseconds);
            EventDispatcher.Instance.DispatchEvent(new UpdateTopPlayerEvent());
        });

    /// <summary>Asks for the home of a raid's target; 0 lets the server choose.</summary>
    public void RequestStealMapData(Action<bool>? callBack, uint stealId, bool waitLoading) => Request<CGetStealLayout, SGetStealLayout>(
        new CGetStealLayout { StolenId = stealId },
        reply =>
        {
            var isShown = Raids.OnResponseStealMapData(reply);
            // What can't be shown now can't be shown later either.
            if (!isShown && stealId == 0)
                Wheel.ForgetOwedTrip();
            // False can mean a failed request as well as a reply that couldn't be shown. The owed
            // trip is forgotten first, so the caller already sees the wheel without it.
            callBack?.Invoke(isShown);
        },
        () => callBack?.Invoke(false),
        coverAfter: waitLoading ? 0.5f : null,
        onError: ForgetIfNotOwed);

    /// <summary>Raids a tree. Taps on the map wait until the answer is there.</summary>
    public void RequestSteal(int playerId, string historyId, IEnumerable<uint>? betPlayersId)
    {
        GameMain.App.DecorationMgr.PauseTouch();
        Request<CSteal, SSteal>(
            new CSteal { StolenId = (uint)playerId, HistoryId = historyId, BetPlayerIds = { betPlayersId ?? [] } },
            reply =>
            {
                // The bag goes first, so that the raid's result is handled with the new amounts in
                // place. OnBagUpdate may pass over an outdated bag; the result is handled even
                // then.
                OnBagUpdate(reply.Bag, true);
                Raids.OnResponseStealResultData(reply);
            },
            () =>
            {
                // This method lifts its pause only on failure; a reply reaches Raids without a
                // ResumeTouch from here.
                GameMain.App.DecorationMgr.ResumeTouch();
                EventDispatcher.Instance.DispatchEvent(new StealEvent(isError: true, isDefended: false, friendCoin: 0));
            },
            coverAfter: 0.5f,
            claim: Raids.Claim,
            onError: ForgetIfNotOwed);
    }

    /// <summary>The server knows of no such trip: there is nothing to make up for.</summary>
    static void ForgetIfNotOwed(ErrorCode error)
    {
        // Request calls this before its failure handler. Other errors, such as a lost connection,
        // leave the trip owed so that it can be tried again.
        if (error is ErrorCode.DwelloryNoVisitChanceError or ErrorCode.DwelloryNoStealChanceError)
            Wheel.ForgetOwedTrip();
    }

    /// <summary>
    /// The callback runs only after a reply has been stored; on failure it stays silent, so a
    /// caller must not rely on it to go on.
    /// </summary>
    public void RequestStealHistoryList(Action? callBack, bool waitLoading) => Request<CStealHistory, SStealHistory>(
        new CStealHistory(),
        reply =>
        {
            Raids.OnResponseStealMeData(reply);
            callBack?.Invoke();
        },
        coverAfter: waitLoading ? 0.5f : null);

    /// <summary>
    /// As with the history, a failure never reaches the callback.
    /// </summary>
    public void RequestStealFriends(Action callBack, bool waitLoading) => Request<CGetFriends, SGetFriends>(
        new CGetFriends(),
        reply =>
        {
            Raids.OnResponseFriendData(reply);
            callBack();
        },
        coverAfter: waitLoading ? 0.5f : null);

    public void GetVisitData(uint playerId, Action<bool> callBack, bool waitLoading) => Request<CGetVisitLayout, SGetVisitLayout>(
        new CGetVisitLayout { VisitedId = playerId },
        reply =>
        {
            var isShown = Visits.OnResponseVisitMapData(reply);
            // Unlike a raid, a visit that can't be shown drops the owed trip whichever player was
            // asked for.
            if (!isShown)
                Wheel.ForgetOwedTrip();
            callBack(isShown);
        },
        () => callBack(false),
        coverAfter: waitLoading ? 0.5f : null,
        onError: ForgetIfNotOwed);

    /// <summary>
    /// Request sends this claim even when the save can't be written, unlike other claims. On
    /// failure the player gets a notice and the callback isn't run.
    /// </summary>
    public void RequestVisitOver(VisitClaim claim, Action? callback) =>
        Request<CFinishBox, SFinishBox>(new(), _ => callback?.Invoke(), SpinNotices.TellServerError, coverAfter: 0.5f, claim: claim);

    public void RequestHomeNews(Action? callback) => Request<CNewsList, SNewsList>(
        new CNewsList(),
        reply =>
        {
            GameMain.App.ModuleMgr.FindModule<WorldMoudule>().StorageHomeNews(reply);
            callback?.Invoke();
        },
        SpinNotices.TellServerError,
        coverAfter: 0.5f);

    /// <summary>
    /// Refreshes the stored news unseen: no cover, no callback, and a failure is logged without a
    /// notice to the player.
    /// </summary>
    public void RequestHomeNewsBackground() =>
        Request<CNewsList, SNewsList>(new CNewsList(), reply => GameMain.App.ModuleMgr.FindModule<WorldMoudule>().StorageHomeNews(reply));
}
