/*
 * Registers one handler per kind of server push in Init and spreads what each brings through the
 * game. The two restore pushes set a single resource and hand the remaining time to its job. The
 * steal, visit and defence pushes queue a notice with ServerPushModule first, then give the whole
 * bag to GameNetConnection through RefreshBag.
 */
namespace Dwellory;

/// <summary>Takes what the server sends of its own accord.</summary>
public sealed class GameSocketReceiver : Manager<GameSocketReceiver>
{
    static UserDataMoudule Player => UserDataMoudule.Instance;
    static ServerPushModule Notices => GameMain.App.ModuleMgr.FindModule<ServerPushModule>();

    public void Init()
    {
        var api = APIManager.Instance;
        api.OnPush<PSpinEnergyRestore>(push =>
        {
            // A bag that IsNews turns down ends the handler here, so that push changes neither the
            // amount nor the job's remaining time.
            if (!GameNetConnection.IsNews(push.Bag))
                return;
            Player.SetResourceAmount(ConstDefine.RESOURCE_SPIN_ENERGY_ID, (int)push.Bag.SpinEnergy, true);
            JobModule.Instance.UpdateJob(JobType.Spin, push.RemainTime);
        });
        api.OnPush<PFriendTreeRestore>(push =>
        {
            if (!GameNetConnection.IsNews(push.Bag))
                return;
            Player.SetResourceAmount(ConstDefine.RESOURCE_FRIEND_COIN_ID, (int)push.Bag.FriendToken, true);
            GameNetConnection.OnTreeUpdate(push.Bag);
            JobModule.Instance.UpdateJob(JobType.FriendTreeCoin, push.RemainTime);
        });
        api.OnPush<PSteal>(push =>
        {
            Notices.PushNotice(push);
            RefreshBag(push.Bag);
        });
        api.OnPush<PVisited>(push =>
        {
            Notices.PushNotice(push);
            RefreshBag(push.Bag);
        });
        api.OnPush<PDefense>(push =>
        {
            Notices.PushNotice(push);
            RefreshBag(push.Bag);
            // Sent last, so listeners run once the notice is queued and the bag has been handed
            // on.
            EventDispatcher.Instance.DispatchEvent(new ServerPushDefenseEvent());
        });
    }

    public void RefreshBag(Bag bag) => GameNetConnection.OnBagUpdate(bag, true);
}

/// <summary>A shield of the player has warded off a steal.</summary>
public sealed class ServerPushDefenseEvent() : BaseEvent("SERVER_PUSH_DEFENSE");
