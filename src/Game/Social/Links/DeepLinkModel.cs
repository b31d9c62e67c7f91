using Google.Protobuf;

namespace Dwellory;

/// <summary>A claimed coupon that is not granted yet. Its items are amounts by their position in the resource table.</summary>
public sealed record CouponData(string Id, string title, string desc, OrderedDictionary<int, uint> Items);

/// <summary>Does what a link asks for: it claims coupons, and keeps them in the save until their window has granted them.</summary>
public sealed class DeepLinkModel : Manager<DeepLinkModel>
{
    const int LongestId = 64;

    string couponId = "";

    /// <summary>Oldest first.</summary>
    public IEnumerable<CouponData> CouponList => Kept.Where(static kept => kept.Value != "")
        .Select(static kept => Read(kept.Key, Coupon.Parser.ParseFrom(Convert.FromBase64String(kept.Value))));

    static StorageDictionary<string, string> Kept => StorageManager.Instance.GetStorage<StorageCook>().Coupons;

    public void OnWorking(DeepLinkEvent link)
    {
        DebugUtil.Log("In DeepLinkModel: deepLinkEvent.route = {0}", link.route);
        if (link.route == "coupon" && link.rawData?["couponId"] is { Length: > 0 } id)
        {
            couponId = id;
            if (SceneFsm.IsAtHome)
                TryClaimCoupon();
        }
        Stage.Store.Delete(DeepLinkPlugin.QueryKey);
    }

    /// <summary>Claims the coupon of the latest link, also of one from the run before.</summary>
    public void TryClaimCoupon()
    {
        if (couponId == "")
            couponId = Utils.ParseQueryString(Stage.Store.GetString(DeepLinkPlugin.QueryKey))["couponId"] ?? "";
        var id = couponId;
        if (id.Length is 0 or > LongestId || !id.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
            || !APIManager.Instance.HasLogin)
            return;
        var request = new CClaimCoupon { CouponId = id };
        APIManager.Instance.Send<CClaimCoupon, SClaimCoupon>(request, reply => Keep(id, reply), (error, message, reply) =>
        {
            DebugUtil.Log("deeplink error: {0}", message);
            if (error is ErrorCode.CouponNotExistsError or ErrorCode.CouponAlreadyClaimedError or ErrorCode.CouponExpireError)
                Forget(id);
            // Claimed at the server and unknown to the save: the first answer got lost.
            if (error == ErrorCode.CouponAlreadyClaimedError && reply is not null && !Kept.ContainsKey(id))
                Keep(id, reply);
            else if (SceneFsm.IsAtHome && error == ErrorCode.CouponExpireError)
                NoticeController.Tell("&key.UI_coupon_expired");
            else if (SceneFsm.IsAtHome && error == ErrorCode.CouponAlreadyClaimedError && Kept.GetValueOrDefault(id) == "")
                NoticeController.Tell("&key.UI_coupon_had");
        });
    }

    /// <summary>Opens the window of the oldest coupon; false when none waits.</summary>
    public bool GiveCoupon()
    {
        if (CouponList.FirstOrDefault() is not { } coupon)
            return false;
        UIManager.Instance.OpenWindow<CouponController>()?.SetData(coupon);
        return true;
    }

    /// <summary>Grants a coupon, once. Spin energy and friend coins are in the server's bag already.</summary>
    public void Grant(CouponData coupon)
    {
        if (Kept.GetValueOrDefault(coupon.Id) is not { Length: > 0 })
            return;
        Kept[coupon.Id] = "";
        var lines = LinesOf(coupon);
        UserDataMoudule.Instance.Grant(lines, new(ItemChangeReason.Coupon));
        if (lines.Any(UserDataMoudule.BelongsToServer))
            GameNetConnection.Instance.RequestSyncBagData(isForce: true);
    }

    public static List<Proceeds> LinesOf(CouponData coupon) =>
        [.. coupon.Items.Select(static item => MailModel.RewardAt(item.Key, item.Value)).OfType<Proceeds>()];

    void Keep(string id, SClaimCoupon reply)
    {
        if (reply.Coupon is not { } coupon || Read(id, coupon).Items.Count == 0)
            return;
        Forget(id);
        if (Kept.ContainsKey(id))
            return;
        Kept[id] = coupon.ToByteString().ToBase64();
        if (SceneFsm.IsAtHome && !GameMain.App.StoryMgr.IsRunning && !GameMain.App.WorldGuideMgr.IsRunning)
            GiveCoupon();
    }

    // A later link may have brought another id meanwhile.
    void Forget(string id)
    {
        if (couponId != id)
            return;
        couponId = "";
        Stage.Store.Delete(DeepLinkPlugin.QueryKey);
    }

    static CouponData Read(string id, Coupon coupon)
    {
        var items = new OrderedDictionary<int, uint>();
        foreach (var reward in coupon.Rewards)
            if (MailModel.Instance.ParseRewardId(reward.RewardType) is >= 0 and var position)
                items[position] = reward.RewardValue;
        return new CouponData(id, coupon.Title, coupon.Message, items);
    }
}
