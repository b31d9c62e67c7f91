using System.Runtime.CompilerServices;
using Google.Protobuf;

namespace Dwellory;

/// <summary>
/// The game's requests to the server, each with what its answer changes. Spin energy, apples, shields and the apple tree belong
/// to the server: whatever it tells replaces what the game has.
/// </summary>
public sealed partial class GameNetConnection : Manager<GameNetConnection>
{
    const float LongestWait = 30; // seconds

    internal Dictionary<string, IMessage> ClaimCarriers { get; } = [];

    static UserDataMoudule Player => UserDataMoudule.Instance;
    static FriendTreeModule Tree => FriendTreeModule.Instance;
    static SpinModule Wheel => SpinModule.Instance;

    /// <summary>
    /// Sends a request and covers the game meanwhile, if <paramref name="coverAfter"/> says after how many seconds to show it. An
    /// answer that lacks what it must carry counts as a failure, so that nobody waits for ever.
    /// </summary>
    /// <param name="claim">For a request that pays or costs. It is settled right before the reply is handed on.</param>
    /// <param name="onError">Hears before <paramref name="onFail"/> what the server had against it.</param>
    static void Request<TRequest, TReply>(
        TRequest request, Action<TReply> onReply, Action? onFail = null, float? coverAfter = null,
        float longestWait = LongestWait, Claim? claim = null, Action<ErrorCode>? onError = null, [CallerMemberName] string method = "")
        where TRequest : IMessage where TReply : class, IMessage
    {
        if (coverAfter is { } delay)
            WaitingManager.Instance.OpenWindow(longestWait, delay);
        var name = claim is null ? "" : OpenClaims.Open(claim, request);
        if (claim is null)
            Send();
        else
            StorageManager.Instance.SendWhenWritten(() =>
            {
                // The price would be gone with the program, and nothing would know what it was for. A visit costs nothing any more,
                // and its end is the only way home.
                if (Stage.Store.CannotWrite && claim is not VisitClaim)
                    Fail("the claim can't be saved");
                else
                    Send();
            });

        void Send() => IServerClient.Current.Send<TRequest, TReply>(request, OnReply, (error, text, _) =>
        {
            if (error is ErrorCode.ParameterError or ErrorCode.DwelloryAlreadyClaimedError)
                OpenClaims.Close(name, request)?.GiveUp();
            onError?.Invoke(error);
            Fail($"{error} -- {text}");
        });

        void OnReply(TReply reply)
        {
            if (reply.Descriptor.FindFieldByName("bag") is { } bag && !bag.Accessor.HasValue(reply))
                Fail("the answer lacks the bag");
            else if (claim is not null && OpenClaims.Close(name, request) is null)
                Fail("the save has been replaced");
            else
            {
                Uncover();
                claim?.Settle(reply.ToByteString());
                onReply(reply);
            }
        }

        void Fail(string reason)
        {
            OpenClaims.Release(name, request);
            Uncover();
            DebugUtil.LogError("### {0} Error: ###{1}", method, reason);
            onFail?.Invoke();
        }

        void Uncover()
        {
            if (coverAfter is not null)
                WaitingManager.Instance.CloseWindow();
        }
    }

    /// <summary>The same for a request that only carries a bag and whose caller wants to know whether it went well.</summary>
    static void RequestBag<TRequest, TReply>(
        TRequest request, Action<bool>? callback, bool tellChanges = true, float? coverAfter = null,
        float longestWait = LongestWait, Claim? claim = null, [CallerMemberName] string method = "")
        where TRequest : IMessage where TReply : class, IMessage =>
        Request<TRequest, TReply>(
            request,
            reply =>
            {
                OnBagUpdate((Bag)MessageTypes.Get(reply, nameof(Bag))!, tellChanges);
                callback?.Invoke(true);
            },
            () => callback?.Invoke(false),
            coverAfter,
            longestWait,
            claim,
            method: method);

    /// <summary>Takes over what the server holds for the player.</summary>
    public static void OnBagUpdate(Bag bag, bool dispathEvent)
    {
        if (!IsNews(bag))
            return;
        Player.StorageCook.BagsTold = bag.DwelloryCount;
        Player.SetResourceAmount(ConstDefine.RESOURCE_SPIN_ENERGY_ID, (int)bag.SpinEnergy, dispathEvent);
        Player.ShieldNum = bag.Defense;
        Player.SetResourceAmount(ConstDefine.RESOURCE_FRIEND_COIN_ID, (int)bag.FriendToken, dispathEvent);
        OnTreeUpdate(bag);
    }

    /// <summary>
    /// False for a bag from before the last one: the server's record of the player was lost or is an older one, and learns with the next
    /// sync what the player has.
    /// </summary>
    public static bool IsNews(Bag bag) => bag.DwelloryCount == 0 || bag.DwelloryCount >= Player.StorageCook.BagsTold;

    /// <summary>Takes over the apple tree alone.</summary>
    public static void OnTreeUpdate(Bag bag)
    {
        Player.FriendTreeLevel = (int)bag.FriendTreeLevel;
        Tree.FriendTreeCoinsNum = (int)bag.FriendTreeCount;
        Tree.RefreshFriendTreeCoins();
        EventDispatcher.Instance.DispatchEvent(new FriendTreeNoticeEvent());
    }

    // ---- start and save

    /// <summary>Learns the rules of wheel and tree. Until this has gone well the wheel stays closed.</summary>
    public void RequestInitData(Action<bool>? callback, bool waitLoading) => Request<CGetInit, SGetInit>(
        new CGetInit(),
        reply =>
        {
            Wheel.SetServerConfig(reply.Config ?? new());
            Tree.InitServerConfig(reply.Config?.FriendTokenLevel ?? []);
            JobModule.Instance.UpdateJob(JobType.Spin, reply.RestoreStatus?.EnergyRemainTime ?? 0);
            JobModule.Instance.UpdateJob(JobType.FriendTreeCoin, reply.RestoreStatus?.TreeRemainTime ?? 0);
            RequestSyncBagData(isForce: true);
            callback?.Invoke(true);
        },
        () =>
        {
            FakeInitData();
            callback?.Invoke(false);
        },
        coverAfter: waitLoading ? 0 : null);

    /// <summary>Goes by the game's own tables while there is no server.</summary>
    public void FakeInitData() => Tree.InitFakeConfig();

    public void RequestRestoreStatus(bool autoReSend, bool dispathEvent) => Request<CGetRestoreStatus, SGetRestoreStatus>(
        new CGetRestoreStatus(),
        reply =>
        {
            JobModule.Instance.UpdateJob(JobType.Spin, reply.EnergyRemainTime);
            JobModule.Instance.UpdateJob(JobType.FriendTreeCoin, reply.TreeRemainTime);
            DebugUtil.Log("RequestRestoreStatus EnergyRemainTime: {0}", reply.EnergyRemainTime);
            OnBagUpdate(reply.Bag, dispathEvent);
        },
        () =>
        {
            if (autoReSend)
                Run(async () =>
                {
                    await Wait.RealSeconds(1);
                    RequestRestoreStatus(true, true);
                });
        });

    /// <summary>Asks the server to drop what it holds of this player. Calls back whether it did or not.</summary>
    public void RequestReplacePlayerData(Action? callback) =>
        Request<CReplacePlayerData, SReplacePlayerData>(new CReplacePlayerData(), _ => callback?.Invoke(), callback, coverAfter: 0);

    // ---- apple tree

    public void UnlockFriendTree(Action<bool> callback) => Request<CUnlockFriendTree, SUnlockFriendTree>(
        new CUnlockFriendTree(),
        reply =>
        {
            JobModule.Instance.UpdateJob(JobType.FriendTreeCoin, reply.RemainTime);
            OnBagUpdate(reply.Bag, true);
            callback(true);
        },
        () => callback(false));

    public void UpgradeFreeTree(TreeUpgradeClaim claim, Action<bool> callback) =>
        RequestBag<CFriendTreeUpgrade, SFriendTreeUpgrade>(new(), callback, claim: claim);

    /// <summary>Picks the apples. The counter changes when they have flown to it, so nothing is told yet.</summary>
    public void CollectFriendCoins(Action<bool> callback) => Request<CFriendTokenTreeAdd, SFriendTokenTreeAdd>(
        new CFriendTokenTreeAdd(),
        reply =>
        {
            var held = Player.FriendCoin;
            DIZE.SendItemChangeEvent(Item.FriendCoin, (long)reply.Bag.FriendToken - held, (ulong)held,
                new(ItemChangeReason.TreeCollect) { data1 = $"{reply.Bag.FriendTreeLevel}" });
            JobModule.Instance.UpdateJob(JobType.FriendTreeCoin, reply.RemainTime);
            OnBagUpdate(reply.Bag, false);
            callback(true);
        },
        () => callback(false));

    public void UseFriendCoin(int count, Action<bool> callback) =>
        RequestBag<CUseFriendToken, SUseFriendToken>(new() { Count = (uint)count }, callback, claim: new FriendCoinClaim(count));

    // ---- claims

    /// <summary>Tells of spin energy won in a level. The player has it already; the answer only means that the server knows.</summary>
    public void RequestSpinEnergyLevelAdd(int levelId, int spinEnergy, bool isAd, Action<bool> callBack, bool waitLoading,
        string activityId) => Request<CSpinEnergyLevelAdd, SSpinEnergyLevelAdd>(
        new CSpinEnergyLevelAdd { LevelId = (uint)levelId, Count = (uint)spinEnergy, IsAd = isAd, ActivityId = activityId },
        _ => callBack(true),
        () => callBack(false),
        coverAfter: waitLoading ? 0.5f : null);

    [NotUsed]
    public void RequestGetEventRewards(IEnumerable<Proceeds> proceedsList, EventType eventType, Action<bool>? callback)
    {
        var rewards = new Rewards { Type = eventType };
        foreach (var (id, amount) in proceedsList.Where(line => UserDataMoudule.BelongsToServer(line.m_ResourceId)))
            rewards.RewardList.Add(new Rewards.Types.RewardItem { ItemId = (uint)id, ItemCount = (uint)amount });
        RequestBag<CGetEventRewards, SGetEventRewards>(
            new CGetEventRewards { RewardsInfo = rewards }, callback, coverAfter: 1, longestWait: 10);
    }

    public void RequestClaimDailyTaskRewards(DailyTaskClaim claim, Action<bool>? callback) =>
        RequestBag<CClaimDailyTask, SClaimDailyTask>(
            new() { TaskId = (uint)claim.TaskId, IsBonus = claim.IsBonus }, callback, coverAfter: 1, claim: claim);

    public void ClaimDailyDeal(DailyDealClaim claim, Action<bool> callback) =>
        RequestBag<CClaimShopDaily, SClaimShopDaily>(new() { ShopItemId = (uint)claim.Id }, callback, tellChanges: false, claim: claim);

    /// <summary>Claims the free pack of a promotion.</summary>
    public void ClaimPayBonus(PayBonusClaim claim, Action<bool> callback) => RequestBag<CClaimPayBonus, SClaimPayBonus>(
        new() { Type = PayBonusType.ShopActivity, EventId = claim.SaleId, ProductId = claim.ProductId }, callback, claim: claim);

    public void ClaimAdBonus(AdBonusClaim claim, Action<bool>? callback) =>
        RequestBag<CClaimAdBonus, SClaimAdBonus>(new() { AdPlace = (uint)claim.Place, BonusTimes = claim.Times }, callback, claim: claim);

    // ---- others

    /// <summary>Looks whether the developers have answered a message of the player's.</summary>
    public void RefreshContactUsRedPoint() =>
        Request<CCheckUserComplainMessage, SCheckUserComplainMessage>(new CCheckUserComplainMessage(), reply =>
        {
            if (reply.Result)
                RedPointCenter.Instance.Set("menu.contact_us", 1);
        });

    public void BindFirebase(string firebaseInstanceId) =>
        Request<CBindFirebase, SBindFirebase>(new CBindFirebase { FirebaseInstanceId = firebaseInstanceId }, static _ => { });

    public void RequestDebug(DebugType type, int value) =>
        RequestBag<CDwelloryDebug, SDwelloryDebug>(new CDwelloryDebug { DebugType = type, DebugValue = value }, null);
}
