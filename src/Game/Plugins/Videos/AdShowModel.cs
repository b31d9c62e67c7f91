namespace Quenlo;

/// <summary>Shows the videos whose reward is a bonus of the tables, and hands that out.</summary>
public sealed class AdShowModel : Manager<AdShowModel>
{
    /// <summary>The places whose claim is on its way to the server.</summary>
    readonly HashSet<int> claiming = [];

    /// <summary>For each place, the bonuses of spin energy that the server has not confirmed yet.</summary>
    public StorageDictionary<int, uint> GetStorage() => UserDataMoudule.Instance.StorageCook.AdFailTimes;

    public void TryShowRewardedVideo(RewardedVideoPositionEnum videoPos) =>
        AdLogicManager.Instance.TryShowRewardedVideo(videoPos, (isEarned, _) =>
        {
            if (isEarned)
                ClaimAdReward(videoPos, null, canOneMore: true);
        });

    /// <summary>Grants the bonus of a place and shows it. False: the place has none, and nobody will be called.</summary>
    /// <param name="claim_cb">Called when the player has taken it.</param>
    public bool ClaimAdReward(RewardedVideoPositionEnum videoPos, Action? claim_cb, bool canOneMore)
    {
        if (GetBonusConfig(videoPos) is not { } bonus)
            return false;
        if (bonus.rewardid == ConstDefine.RESOURCE_SPIN_ENERGY_ID)
        {
            AddRewardTimes(videoPos, 1);
            CheckClaimAdBonus();
        }
        var amount = bonus.max > bonus.min ? Stage.Random.Next(bonus.min, bonus.max) : bonus.min;
        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.Ads) { data1 = videoPos.ToString() };
        UserDataMoudule.Instance.Grant([new Proceeds(bonus.rewardid, amount)], reason);
        StoreUIModel.Instance.AddBoostsFromIpaData(bonus.rewardid, amount);
        var item = (Item)GetBiType(bonus.rewardid);
        new RewardedVideo(videoPos).TellEarned(item, amount, item == Item.Boost ? $"{bonus.rewardid}" : "");

        var icon = ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", bonus.image);
        var title = LocalizationManager.Instance.GetLocalizedString("&key.UI_take_your_reward_text");
        var notice = UIManager.Instance.OpenWindow<Notice4Controller>();
        notice?.SetData(icon, amount, title, claim_cb, bonus.rewardid, videoPos == RewardedVideoPositionEnum.E_MainScene, canOneMore);
        return notice is not null;
    }

    /// <summary>Draws one of the bonuses of a place.</summary>
    public AdBonusConfig? GetBonusConfig(RewardedVideoPositionEnum videoPos)
    {
        if (AdLogicModel.Instance.GetAdRewardConfig((int)videoPos) is not { bonus.Count: > 0 } row)
            return null;
        if (row.bonus.Count > 1 && row.bonusWeight.Count != row.bonus.Count)
        {
            DebugUtil.LogError("Video Rewared {0} has mismatch bouns and bouns_weight count", videoPos);
            return null;
        }
        var id = row.bonus[row.bonus.Count > 1 ? Draw(row.bonusWeight) : 0];
        return Config.Ads.BonusConfig.Find(bonus => bonus.id == id);
    }

    public void AddRewardTimes(RewardedVideoPositionEnum videoPos, uint addCount) =>
        SetRewardTimes(videoPos, GetStorage().GetValueOrDefault((int)videoPos) + addCount);

    public void SetRewardTimes(RewardedVideoPositionEnum videoPos, uint count) => GetStorage()[(int)videoPos] = count;

    /// <summary>Asks the server for the spin energy that is still owed, with one request for each place.</summary>
    public void CheckClaimAdBonus()
    {
        foreach (var place in GetStorage().Keys.ToList())
            Claim(place);
    }

    public int GetBiType(int id) => (int)(id switch
    {
        ConstDefine.RESOURCE_GEM_ID => Item.Diamond,
        ConstDefine.RESOURCE_ENERGY_ID => Item.Energy,
        ConstDefine.RESOURCE_SPIN_ENERGY_ID => Item.Spin,
        ConstDefine.RESOURCE_FRIEND_COIN_ID => Item.FriendCoin,
        _ => Item.Boost,
    });

    void Claim(int place)
    {
        if (GetStorage().GetValueOrDefault(place) is not (> 0 and var owed) || !claiming.Add(place))
            return;
        // One whose answer was lost goes again as it was, whatever was earned since.
        var claim = OpenClaims.Of<AdBonusClaim>().FirstOrDefault(open => open.Place == place) ?? new(place, owed);
        GameNetConnection.Instance.ClaimAdBonus(claim, isPaid =>
        {
            claiming.Remove(place);
            if (isPaid)
                Claim(place);
        });
    }

    // The draw includes the sum, so the first bonus has one chance more than its weight.
    static int Draw(List<int> weights)
    {
        var left = Stage.Random.Next(Math.Max(0, weights.Sum()) + 1);
        return Math.Max(0, weights.FindIndex(weight => (left -= weight) <= 0));
    }
}

/// <summary>The spin energy of so many videos at one place. Paid or refused, it is no longer owed.</summary>
public sealed record AdBonusClaim(int Place, uint Times) : Claim
{
    public override void Settle(Google.Protobuf.ByteString reply) => GiveUp();

    public override void GiveUp()
    {
        var owed = AdShowModel.Instance.GetStorage();
        owed[Place] = Math.Max(Times, owed.GetValueOrDefault(Place)) - Times;
    }
}
