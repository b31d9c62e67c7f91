namespace Dwellory;

/// <summary>The rules of the shelf: which buildings a point offers, which is chosen first, and when a video helps to pay.</summary>
static class BuildingChoice
{
    const RewardedVideoPositionEnum VideoPlace = RewardedVideoPositionEnum.E_UnlockBuilding;

    public static readonly RewardedVideo Video = new(VideoPlace);

    /// <summary>In the order of the point's row. A point that follows another one has only its first building.</summary>
    public static IEnumerable<DecorationBuilding> Offered(DecorationBuildingPoint point) =>
        Listed(point).Take(point.DependsOnAnother ? 1 : int.MaxValue).Where(static building => building.IsOnOffer);

    /// <summary>The index of the wanted building, or without a wish of the one that stands; 0 when that is not offered.</summary>
    public static int FirstChosen(DecorationBuildingPoint point, List<DecorationBuilding> offered, int wantedId)
    {
        var id = wantedId >= 1 ? wantedId : point.CurrentBuilding?.Id ?? -1;
        // The levels of one look differ in their last digit, and the shelf has only the first.
        return Math.Max(0, offered.FindLastIndex(building => point.IsUpgrade ? building.Id / 10 == id / 10 : building.Id == id));
    }

    /// <summary>The missing coins, if a video may pay them now; otherwise 0.</summary>
    public static int VideoDiscount(DecorationBuilding building)
    {
        if (building is not { IsUnlock: false, IsSold: true, Config.OpenResource: ConstDefine.RESOURCE_BUILDING_COIN_ID }
            || !Video.IsOffered())
            return 0;
        var missing = building.Config.Price - UserDataMoudule.Instance.BuildCoin;
        return missing > 0 && missing <= AdLogicModel.Instance.GetAdRewardConfig((int)VideoPlace)?.arg1 ? missing : 0;
    }

    static IEnumerable<DecorationBuilding> Listed(DecorationBuildingPoint point)
    {
        foreach (var entry in point.Config.ReplaceableBuildingList.Where(static entry => entry != ""))
            if (int.TryParse(entry, out var id) && GameMain.App.DecorationMgr.FindBuilding(id) is { } building)
                yield return building;
            else
                Log.Error($"Building[{entry}] is null !!!");
    }
}
