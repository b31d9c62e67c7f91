using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>What the player has a use for, and what comes in place of the rest.</summary>
public sealed partial class UserDataMoudule
{
    static readonly NoNeed treeNeedsNone = new("&key.UI_noneed_fertilizer"), hasPieces = new("&key.UI_noneed_pieces"),
        isUnderClouds = new("&key.UI_noneed_clouds"), hasAppleLooks = new("&key.UI_noneed_apples"), petalsEnd = new("&key.UI_noneed_nearly_over");

    static BeachPartyActivityModel Party => BeachPartyActivityModel.Instance;
    static float ShellFactor => BuffModel.Instance.CalculateResourceBuffFactor(RESOURCE_SHELL);

    /// <summary>Why more of a resource would change nothing now; null when it would help.</summary>
    public static NoNeed? NoNeedOf(Proceeds goods) => goods.m_ResourceId switch
    {
        RESOURCE_FRIENDTREE_UPGRADE_COST => FriendTreeModule.Instance is { IsAwake: true, IsFullyGrown: false } ? null : treeNeedsNone,
        RESOURCE_FRIEND_COIN_ID => HasLooksForApples ? null : hasAppleLooks,
        RESOURCE_SHELL => Party.NoNeedOfShells(goods.m_Amount, ShellFactor),
        var id when ShellBuff.Of(id) is { } buff => Party.NoNeedOfShells(0, ShellFactor + buff.Times - 1),
        RESOURCE_BUFF_FLOWER_DOUBLE => UsableOf(goods) == 0 ? petalsEnd : null,
        var id when IsFragment(id) => UsableOf(goods) == 0 ? hasPieces : IsUnderClouds(id) ? isUnderClouds : null,
        _ => null,
    };

    static bool HasLooksForApples => GameMain.App.DecorationMgr.Buildings.Values
        .Any(static look => look is { IsUnlock: false, IsSold: true, Config.OpenResource: RESOURCE_FRIEND_COIN_ID });

    /// <summary>So much of it the player can use.</summary>
    public static int UsableOf(Proceeds goods) => goods.m_ResourceId switch
    {
        RESOURCE_BUFF_FLOWER_DOUBLE => Math.Min(goods.m_Amount, SpringChallengeModel.Instance.MostSecondsOfBuff),
        RESOURCE_FRIENDTREE_UPGRADE_COST => FriendTreeModule.Instance.IsFullyGrown ? 0 : goods.m_Amount,
        var id when IsFragment(id) => Math.Min(goods.m_Amount, MissingPieces(id)),
        _ => NoNeedOf(goods) is null ? goods.m_Amount : 0,
    };

    static int MissingPieces(int id) => SpringChallengeModel.GetFragmentState(id) == FragmentState.Builded
        ? 0 : Math.Max(0, (Config.Common.GetFragementConfig(id)?.UpperLimit ?? 0) - Instance.GetResourceAmount(id));

    /// <summary>Its place isn't open yet: one piece in the bag would open it before its time. Events open their own.</summary>
    static bool IsUnderClouds(int id) => Config.Common.GetFragementConfig(id) is { Type: > 0 } row
        && GameMain.App.DecorationMgr.FindBuilding(row.Building) is { BuildingPoint.IsUnlocked: false };

    /// <summary>
    /// A reward as the player can use it: what they own or have no use for is paid in diamonds of the same worth. Ask before the
    /// reward is first shown, and grant what was shown.
    /// </summary>
    public static List<Proceeds> Useful(IEnumerable<Proceeds> goods) => InDiamonds(goods, IdleOf);

    /// <summary>The same for a reward as the tables write it.</summary>
    public static List<Proceeds> Useful(string? reward) => Useful(Proceeds.Parse(reward));

    /// <summary>The same for a reward that comes whole or not at all.</summary>
    public static Proceeds Useful(Proceeds line) => IdleOf(line) > 0 ? InDiamonds(line) : line;

    /// <summary>So much of it would be for nothing, and something takes its place.</summary>
    public static int IdleOf(Proceeds line) => WorthOf(line) > 0 ? line.m_Amount - UsableOf(line) : 0;

    /// <summary>A reward with diamonds of the same worth in place of what is idle.</summary>
    public static List<Proceeds> InDiamonds(IEnumerable<Proceeds> goods, Func<Proceeds, int> idleOf)
    {
        List<(Proceeds Line, int Idle)> lines = [.. goods.Select(line => (line, idleOf(line)))];
        return lines.TrueForAll(static part => part.Idle == 0) ? lines.ConvertAll(static part => part.Line) : Sum(
        [
            .. lines.Select(static part => part.Line with { m_Amount = part.Line.m_Amount - part.Idle }),
            .. lines.Select(static part => InDiamonds(part.Line with { m_Amount = part.Idle })),
        ]);
    }

    /// <summary>What comes in place of something.</summary>
    public static Proceeds InDiamonds(Proceeds line) => new(RESOURCE_GEM_ID, WorthOf(line));

    /// <summary>Each resource on one line.</summary>
    public static List<Proceeds> Sum(IEnumerable<Proceeds> lines) =>
    [
        .. lines.GroupBy(static line => line.m_ResourceId).Select(static same => new Proceeds(same.Key, same.Sum(static line => line.m_Amount)))
            .Where(static line => line.m_Amount > 0),
    ];

    /// <summary>In diamonds; 0 for what nothing takes the place of.</summary>
    static int WorthOf(Proceeds line) => Config.Common.GetResourceConfig(line.m_ResourceId)?.WorthOf(line.m_Amount) ?? 0;
}
