/*
 * Takes the player through visits and raids on homes that are all played by robots. For a visit,
 * TopPlayer names a host, Visit shows the home while VisitBet is not 0, and FinishVisit sets it
 * back to 0. For a raid, ApproachTree writes the target and companions into the state's Raid, and
 * Steal then adds the loot, which ends it. News and Thieves read the calls of neighbours, which a
 * raid can mark as revenged.
 */
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Looking into other homes: visits, raids on their apple trees, and who has looked into ours.</summary>
sealed class NeighbourRequests(Robots robots, WheelRules rules, TimeProvider clock)
{
    /// <summary>One raid in so many meets a shield.</summary>
    const int RaidsForShield = 7;

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CGetTopPlayer, SGetTopPlayer>(TopPlayer);
        dispatcher.Answer<CGetVisitLayout, SGetVisitLayout>(Visit);
        dispatcher.Answer<CFinishBox, SFinishBox>(FinishVisit);
        dispatcher.Answer<CGetStealLayout, SGetStealLayout>(ApproachTree);
        dispatcher.Answer<CSteal, SSteal>(Steal);
        dispatcher.Answer<CNewsList, SNewsList>(News);
        dispatcher.Answer<CStealHistory, SStealHistory>(Thieves);
        dispatcher.Answer<CGetFriends, SGetFriends>((player, _) =>
            new SGetFriends { PlayerInfoList = { Friends.Of(player.State).Select(id => robots.InfoOf(id, player.State)) } });
    }

    /// <summary>Whom the next visit leads to. Asked for somebody it has named before, it names them again.</summary>
    SGetTopPlayer TopPlayer(Player player, CGetTopPlayer request)
    {
        // An id that Robots knows is given back without a draw; any other id leads to a new
        // choice.
        var id = Robots.Has(request.TopPlayerId) ? request.TopPlayerId : Robots.Choose(player.Random, 1, player.State.LastHost)[0];
        return new SGetTopPlayer { PlayerId = id, PlayerInfo = robots.InfoOf(id, player.State) };
    }

    SGetVisitLayout Visit(Player player, CGetVisitLayout request)
    {
        if (player.State.VisitBet == 0)
            throw new RequestRefused(ErrorCode.DwelloryNoVisitChanceError, "no visit won");
        // Remembered for the next choice in TopPlayer. The visit is not used up here: VisitBet
        // stays until FinishVisit.
        var id = player.State.LastHost = Known(request.VisitedId);
        return new SGetVisitLayout
        {
            PlayerId = id,
            PlayerInfo = robots.InfoOf(id, player.State),
            WorldMap = robots.MapOf(id, player.State),
            BoxList = { rules.VisitBoxes(player.State.Wheel, player.Random) },
            TreeUnlocked = true,
            TreeCount = robots.ApplesOf(id, player.State),
            FriendTreeLevel = robots.TreeLevelOf(id, player.State),
        };
    }

    static SFinishBox FinishVisit(Player player, CFinishBox request)
    {
        // Sets and does not count down, so a repeated request changes nothing more.
        player.State.VisitBet = 0;
        return new SFinishBox();
    }

    SGetStealLayout ApproachTree(Player player, CGetStealLayout request)
    {
        // Refuses when there is no raid and also when it already has its loot. A raid that was
        // approached but not carried out may be approached again, and gets new companions.
        if (player.State.Raid is not { Loot: null } raid)
            throw new RequestRefused(ErrorCode.DwelloryNoStealChanceError, "no raid won");
        // An id of 0 leaves the choice to the server. A named target, as for revenge, must be a
        // known neighbour.
        var target = request.StolenId == 0 ? Robots.Choose(player.Random, 1)[0] : Known(request.StolenId);
        // A higher bet raids as many homes.
        var companions = Robots.Choose(player.Random, (int)raid.Bet - 1, target);
        // Kept so that Steal robs just the homes shown here. A bet of 3 makes one target and two
        // companions; a bet of 1 has no companions.
        player.State.Raid = raid with { Target = target, Companions = companions };
        return new SGetStealLayout
        {
            PlayerId = target,
            PlayerInfo = robots.InfoOf(target, player.State),
            WorldMap = robots.MapOf(target, player.State),
            TreeCount = robots.ApplesOf(target, player.State),
            FriendTreeLevel = robots.TreeLevelOf(target, player.State),
            IsRevenge = player.State.Calls.Any(call => call.PlayerId == target && IsOpenScore(call)),
            BetPlayers = { companions.Select(id => robots.InfoOf(id, player.State)) },
        };
    }

    SSteal Steal(Player player, CSteal request)
    {
        var state = player.State;
        // Companions are set by ApproachTree, so a raid that was won but not yet approached is
        // refused, as is any target but the one shown.
        if (state.Raid is not { Companions: { } companions } raid || raid.Target != request.StolenId)
            throw new RequestRefused(ErrorCode.DwelloryNoStealChanceError, "no raid won");
        // Only the first request robs and pays. A repeated one skips this and gets its reply from
        // the stored loot, so the draws cannot turn out differently.
        if (raid.Loot is null)
        {
            // The target goes first: the reply below takes entry 0 as the target and the rest as
            // companions.
            raid = raid with { Loot = [.. companions.Prepend(raid.Target).Select(id => Rob(player, id))] };
            state.Raid = raid;
            // The bet is not multiplied in, since it already counts through the number of homes.
            state.Purse.PayCoins((ulong)raid.Loot.Sum(loot => loot.Apples));
            // An id that matches no call leaves them all as they were, as in a raid that is not
            // for revenge.
            state.Calls = [.. state.Calls.Select(call => call.Id == request.HistoryId ? call with { IsRevenged = true } : call)];
        }

        var (first, others) = (raid.Loot[0], raid.Loot[1..]);
        return new SSteal
        {
            Bag = state.Purse.ToBag(),
            StolenId = first.PlayerId,
            StolenCount = first.Apples,
            IsDefensed = first.WasDefended,
            BetPlayers = { others.Select(loot =>
                new StolenInfo { StolenId = loot.PlayerId, StolenCount = loot.Apples, IsDefensed = loot.WasDefended }) },
        };
    }

    /// <summary>A shield leaves only the apples that lie in the grass.</summary>
    Loot Rob(Player player, uint id)
    {
        // Drawn for each home, not once for the raid: Next gives 0 to 6, so each has a chance of 1
        // in 7, and a raid with a bet of 3 may meet several shields.
        var isDefended = player.Random.Next(RaidsForShield) == 0;
        return new Loot(id, Economy.RaidOn(isDefended ? 0 : robots.ApplesOf(id, player.State)), isDefended);
    }

    /// <summary>
    /// Every call in the order it is stored, revenged or not. Any kind other than theft and defence
    /// is shown as a visit.
    /// </summary>
    SNewsList News(Player player, CNewsList request) => new()
    {
        NewsList =
        {
            player.State.Calls.Select(call => new SNewsList.Types.NewsListItem
            {
                PlayerId = call.PlayerId,
                PlayerInfo = robots.InfoOf(call.PlayerId, player.State),
                Count = call.Apples,
                Time = (ulong)call.Time.BeganAt(clock.Now()),
                NewsType = call.Kind switch { CallKind.Theft => NewsType.StealType, CallKind.Defence => NewsType.DefenseType,
                    _ => NewsType.VisitType },
            }),
        },
    };

    /// <summary>Thieves whom the player has not repaid, the latest first.</summary>
    SStealHistory Thieves(Player player, CStealHistory request) => new()
    {
        StealHistory =
        {
            player.State.Calls.Where(IsOpenScore).Reverse().Select(call => new SStealHistory.Types.StealHistory
            {
                HistoryId = call.Id,
                PlayerId = call.PlayerId,
                PlayerInfo = robots.InfoOf(call.PlayerId, player.State),
                Count = call.Apples,
                StealTime = (ulong)call.Time.BeganAt(clock.Now()),
                IsDefensed = call.Kind == CallKind.Defence,
            }),
        },
    };

    /// <summary>
    /// A raid that the player's shield held off counts as well as a theft; a visit never does. Both
    /// the list of thieves and the revenge sign in ApproachTree go by this.
    /// </summary>
    static bool IsOpenScore(Call call) => call is { Kind: not CallKind.Visit, IsRevenged: false };

    /// <summary>
    /// Hands the id back so that it can be checked right where it is used.
    /// </summary>
    static uint Known(uint id) => Robots.Has(id) ? id : throw new RequestRefused(ErrorCode.DwelloryNoValidPlayerError, "no such player");
}
