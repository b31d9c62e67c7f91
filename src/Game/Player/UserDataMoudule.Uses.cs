using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>What the player has a use for, and what comes in place of the rest.</summary>
public sealed partial class UserDataMoudule
{
    static readonly NoNeed treeIsGrown = new("&key.UI_noneed_fertilizer"), hasPieces = new("&key.UI_noneed_pieces"),
        isUnderClouds = new("&key.UI_noneed_clouds");

    /// <summary>Why more of a resource would change nothing now; null when it would help.</summary>
    public static NoNeed? NoNeedOf(Proceeds goods) => goods.m_ResourceId switch
    {
        RESOURCE_FRIENDTREE_UPGRADE_COST => FriendTreeModule.Instance.IsFullyGrown ? treeIsGrown : null,
        RESOURCE_SHELL => BeachPartyActivityModel.Instance.NoNeedOfShells,
        RESOURCE_BUFF_BEACHPARTY_DOUBLE or RESOURCE_BUFF_BEACHPARTY_TRIPLE => BeachPartyActivityModel.Instance.NoNeedOfBuff,
        RESOURCE_BUFF_FLOWER_DOUBLE => SpringChallengeModel.Instance.NoNeedOfBuff(goods.m_Amount),
        var id when IsFragment(id) => NoNeedOfPieces(id, goods.m_Amount),
        _ => null,
    };

    static NoNeed? NoNeedOfPieces(int id, int amount) =>
        SpringChallengeModel.GetFragmentState(id) == FragmentState.Builded || Instance.HasAllFragments(id, amount - 1) ? hasPieces
        : GameMain.App.DecorationMgr.FindArea(Config.Common.GetFragementConfig(id)?.AreaId ?? 0) is { IsUnlock: false } ? isUnderClouds
        : null;

    /// <summary>
    /// A reward as the player can use it: what they own or have no use for is paid in diamonds of the same worth. Ask before the
    /// reward is first shown, and grant what was shown.
    /// </summary>
    public static List<Proceeds> Useful(IEnumerable<Proceeds> goods) =>
        [.. goods.Select(Useful).GroupBy(static line => line.m_ResourceId).Select(static lines => new Proceeds(lines.Key, lines.Sum(static line => line.m_Amount)))];

    /// <summary>The same for a reward as the tables write it.</summary>
    public static List<Proceeds> Useful(string? reward) => Useful(Proceeds.Parse(reward));

    public static Proceeds Useful(Proceeds line) =>
        WorthOf(line.m_ResourceId) is > 0 and var worth && NoNeedOf(line) is not null
            ? new(RESOURCE_GEM_ID, worth * line.m_Amount)
            : line;

    /// <summary>In diamonds; 0 for what nothing takes the place of.</summary>
    static int WorthOf(int resourceId) => Config.Common.GetResourceConfig(resourceId)?.Worth ?? 0;
}
