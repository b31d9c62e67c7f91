/*
 * Plays the game through its requests: the wheel, visits, raids, the apple tree, levels that pay
 * energy, events and the testers' wishes. CPrepareSpin returns the reels, and a spin returns an
 * offset into them, so tests can work out what a spin should have paid and compare it with the bag
 * in the answer. Where a test needs a visit or a raid, SpinUntil spins until the right slot comes.
 * The village's clock moves the time, and Restart shows that the state outlives the server
 * process. One test leaves the server out and drives WheelRules directly.
 */
using System.Text.Json;
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server.Tests;

public sealed class PlayTests : Inhabited
{
    /// <summary>
    /// Sent along with area 101, this opens three reels, for bets of one to three. Without it, area
    /// 100 offers a single reel. The node is the one that the server lists in LockSpinNodes.
    /// </summary>
    static readonly UnlockCondition FarHome = new()
    {
        HomeLevel = 12,
        BuildingNodes = { new NodeStatus { NodeId = 3100560, NodeUnlock = true } },
    };

    /// <summary>
    /// Counts up within a test so that SpinUntil names a new level at each call, because a level
    /// pays its energy once.
    /// </summary>
    uint lastLevel;

    [Fact]
    public async Task The_wheel_takes_its_cost_and_refills_while_nobody_plays()
    {
        var init = await client.Ask<SGetInit>(new CGetInit());
        Assert.Equal(10u, init.Config.SpinEnergyCost);
        Assert.Equal([3100560ul], init.Config.LockSpinNodes);
        Assert.Equal(0ul, init.RestoreStatus.EnergyRemainTime);
        var wheel = await client.Ask<SPrepareSpin>(new CPrepareSpin { AreaId = 100 });
        Assert.Equal(101010u, Assert.Single(wheel.ReelList).ReelId);

        var energy = 120u;
        while (energy >= 10)
        {
            var spin = await client.Ask<SSpin>(new CSpin { MultipleCount = 1 });
            // A bet of one plays the first reel, and the offset in the answer picks the slot
            // there. The expected energy is the old one less 10, plus the slot's count if it holds
            // energy.
            var slot = wheel.ReelList[0].ReelElements[(int)spin.ReelOffset];
            energy = energy - 10 + (slot.ItemType == (uint)SpinType.Energy ? slot.ItemCount : 0);
            Assert.Equal(energy, spin.Bag.SpinEnergy);
        }
        Assert.Equal(ErrorCode.DwelloryNotEnoughError, await client.Refusal(new CSpin { MultipleCount = 1 }));
        // The energy is too low here as well, but the other error comes: area 100 has no reel for
        // a bet of two, and this is checked first.
        Assert.Equal(ErrorCode.DwellorySpinError, await client.Refusal(new CSpin { MultipleCount = 2 }));

        // Ten energy come back every ten minutes, so 25 minutes give 20 and leave five minutes
        // until the next. The begun step has to survive the restart.
        village.Clock.Pass(TimeSpan.FromMinutes(25));
        await Restart();
        var restored = await client.Ask<SGetRestoreStatus>(new CGetRestoreStatus());
        Assert.Equal(energy + 20, restored.Bag.SpinEnergy);
        Assert.Equal((ulong)TimeSpan.FromMinutes(5).TotalMilliseconds, restored.EnergyRemainTime);
        village.Clock.Pass(TimeSpan.FromDays(2));
        Assert.Equal(120u, (await Bag()).SpinEnergy);

        // Days with a full wheel are no waiting for the next energy.
        village.Clock.Pass(TimeSpan.FromDays(2));
        // A spin can win more than it costs, so this goes on until the energy falls below 120.
        // Refilling starts at that moment; if the two idle days counted, the bag would show more
        // at once.
        while ((energy = (await client.Ask<SSpin>(new CSpin { MultipleCount = 1 })).Bag.SpinEnergy) >= 120)
        {
        }
        Assert.Equal(energy, (await Bag()).SpinEnergy);
    }

    [Fact]
    public async Task The_odds_are_exact_in_every_deck_also_over_a_restart()
    {
        await client.Ask<SPrepareSpin>(new CPrepareSpin { AreaId = 101, UnlockCondition = FarHome });
        // Enough energy for all spins, so that no refusal breaks off a deck.
        await client.Ask<SSpinEnergyLevelAdd>(new CSpinEnergyLevelAdd { LevelId = 1000001, Count = 100_000 });
        for (var deck = 0; deck < 2; deck++)
        {
            List<uint> slots = [];
            // Nine spins make one deck. In it slot 0 comes four times and each of the other five
            // once, in any order.
            while (slots.Count < 9)
            {
                slots.Add((await client.Ask<SSpin>(new CSpin { MultipleCount = 1 })).ReelOffset);
                // Restarts in the middle of a deck: the five spins left must come from the rest of
                // the same deck, or the counts would be off.
                if (slots.Count == 4)
                    await Restart();
            }
            Assert.Equal([0u, 0, 0, 0, 1, 2, 3, 4, 5], slots.Order().ToArray());
        }
    }

    [Fact]
    public void No_run_of_luck_lasts()
    {
        const int unit = 50;
        // The mean of the odds set below: 0.6 * 1 + 0.3 * 4 + 0.1 * 10 = 2.8.
        const double average = 2.8;
        var tables = GameTables.Load(village);
        // Replaces the slots from the tables by three with known odds, in memory only. Index
        // numbers them 0 to 2.
        tables.Wheel.Slots.Clear();
        foreach (var (slot, (amount, odds)) in new[] { (1, 60), (4, 30), (10, 10) }.Index())
            tables.Wheel.Slots.Add(new() { Slot = slot, UntilStage = 9, Amount = amount, Odds = odds });
        // A fixed seed makes the run repeatable.
        var (rules, player, random) = (new WheelRules(tables), new PlayerState { Wheel = new(101, 1, 1) }, new Random(1));

        var lead = 0.0;
        for (var spin = 0; spin < 1000; spin++)
        {
            // Sums up how far the winnings are ahead of the average; a spin moves this by -1.8,
            // +1.2 or +7.2. Independent draws would stray by some 87 over 1000 spins, so staying
            // within 20 at every step takes draws that balance each other.
            lead += rules.Spin(player, random).Count / unit - average;
            Assert.InRange(lead, -20, 20);
        }
    }

    [Fact]
    public async Task Each_slot_keeps_its_promise_at_the_bet_that_was_played()
    {
        var wheel = await client.Ask<SPrepareSpin>(new CPrepareSpin { AreaId = 101, UnlockCondition = FarHome });
        Assert.Equal([101030u, 102030u, 103030u], wheel.ReelList.Select(reel => reel.ReelId));
        await client.Ask<SSpinEnergyLevelAdd>(new CSpinEnergyLevelAdd { LevelId = 1000001, Count = 100_000 });

        var seen = new HashSet<SpinType>();
        var bag = await Bag();
        // Goes on until all six kinds of slot have come up, and gives up after 1000 spins with a
        // list of those that did.
        for (var turn = 0; seen.Count < 6; turn++)
        {
            Assert.True(turn < 1000, $"Only {string.Join(", ", seen)} came up.");
            var spin = await client.Ask<SSpin>(new CSpin { MultipleCount = 3 });
            // A bet of three plays the third reel and costs 30.
            var slot = wheel.ReelList[2].ReelElements[(int)spin.ReelOffset];
            // Energy comes from an energy slot, or from shields that found no room, which the
            // answer reports in ToEnergyCount.
            var wonEnergy = (SpinType)slot.ItemType == SpinType.Energy ? 3 * slot.ItemCount : spin.ToEnergyCount;
            var wonShields = (SpinType)slot.ItemType == SpinType.Sheild ? 3u : 0;

            Assert.Equal((SpinType)slot.ItemType == SpinType.Gem ? 9u : 0, spin.GemCount);
            Assert.Equal(wonShields, spin.DefenseCount + spin.ExceedCount);
            // At most three shields are held. With two in the bag and three won, the bag shows 3,
            // and the kept and the surplus ones must still add up to three.
            Assert.Equal(Math.Min(3, bag.Defense + wonShields), spin.Bag.Defense);
            Assert.Equal(bag.SpinEnergy - 30 + wonEnergy, spin.Bag.SpinEnergy);
            // The next spin is reckoned from this bag, so an error in any one answer shows at
            // once.
            bag = spin.Bag;
            seen.Add((SpinType)slot.ItemType);
        }
    }

    [Fact]
    public async Task A_visit_leads_to_a_home_with_things_to_dig_up()
    {
        Assert.Equal(ErrorCode.DwelloryNoVisitChanceError, await client.Refusal(new CGetVisitLayout { VisitedId = 1001 }));
        await SpinUntil(SpinType.Visit);
        var host = await client.Ask<SGetTopPlayer>(new CGetTopPlayer());
        // Asking for the host by id gives the same answer as the draw did, down to every field.
        Assert.Equal(host, await client.Ask<SGetTopPlayer>(new CGetTopPlayer { TopPlayerId = host.PlayerId }));

        var visit = await client.Ask<SGetVisitLayout>(new CGetVisitLayout { VisitedId = host.PlayerId });

        Assert.Equal(host.PlayerInfo, visit.PlayerInfo);
        Assert.True(visit.PlayerInfo is { IsRobot: true, HomeLevel: > 1, FacebookName.Length: > 0, RobotAvatarId: > 0 and <= 24 });
        Assert.Equal(4, visit.BoxList.Count);
        Assert.Single(visit.BoxList, box => box is { ItemId: 501, ItemCountMin: 200, ItemCountMax: 400 });
        Assert.Equal(21122u, visit.BoxList[^1].ItemId);
        using var map = JsonDocument.Parse(visit.WorldMap);
        var areas = map.RootElement.GetProperty("1").GetProperty("worldAreaData");
        Assert.Equal(2, areas.GetProperty("100").GetProperty("state").GetInt32());
        Assert.Equal(31003101, areas.GetProperty("100").GetProperty("buildPointData").GetProperty("3100310").GetProperty("buildingId").GetInt32());
        // The box with item 501 changes its place among the first three from look to look, while
        // the last box stays last. If the places are equally likely, 20 looks miss one of them
        // about once in a thousand runs. Looking again does not use up the visit.
        HashSet<int> places = [];
        for (var look = 0; look < 20; look++)
            places.Add((await client.Ask<SGetVisitLayout>(new CGetVisitLayout { VisitedId = host.PlayerId })).BoxList.ToList().FindIndex(box => box.ItemId == 501));
        Assert.Equal([0, 1, 2], places.Order());
        await client.Ask<SFinishBox>(new CFinishBox());
        // Finishing twice is no error, and it opens no new visit: the next request for the layout
        // is refused.
        await client.Ask<SFinishBox>(new CFinishBox());
        Assert.Equal(ErrorCode.DwelloryNoVisitChanceError, await client.Refusal(new CGetVisitLayout { VisitedId = host.PlayerId }));
        // The host just visited must not be drawn again, which a hundred draws make plain.
        for (var draws = 0; draws < 100; draws++)
            Assert.NotEqual(host.PlayerId, (await client.Ask<SGetTopPlayer>(new CGetTopPlayer())).PlayerId);
    }

    [Fact]
    public async Task A_raid_brings_apples_once_however_often_its_answer_gets_lost()
    {
        // A bet of two brings a second home into the raid, which the answer lists under
        // BetPlayers.
        await SpinUntil(SpinType.Steal, bet: 2);
        var target = await client.Ask<SGetStealLayout>(new CGetStealLayout());
        Assert.True(target.TreeCount > 0);
        Assert.Contains("\"3100030\":{\"buildingId\":13000301", target.WorldMap);
        var raid = new CSteal { StolenId = target.PlayerId, BetPlayerIds = { target.BetPlayers.Select(player => player.PlayerId) } };

        var loot = await client.Ask<SSteal>(raid);

        Assert.Equal(Assert.Single(target.BetPlayers).PlayerId, Assert.Single(loot.BetPlayers).StolenId);
        Assert.InRange(loot.StolenCount, 5u, 30u);
        // The purse was empty before, so it holds exactly the apples of both homes.
        Assert.Equal(loot.StolenCount + loot.BetPlayers[0].StolenCount, loot.Bag.FriendToken);
        var again = await client.Ask<SSteal>(raid);
        // The repeated raid must give the same loot and the same purse. DwelloryCount is the one
        // field that may differ, so it is made equal before comparing.
        again.Bag.DwelloryCount = loot.Bag.DwelloryCount;
        Assert.Equal(loot, again);
        Assert.Equal(ErrorCode.DwelloryNoStealChanceError, await client.Refusal(new CGetStealLayout()));
    }

    [Fact]
    public async Task The_apple_tree_wakes_grows_and_is_picked()
    {
        var woken = await client.Ask<SUnlockFriendTree>(new CUnlockFriendTree());
        Assert.Equal((30u, 0u, 1u), (woken.Bag.FriendToken, woken.Bag.FriendTreeCount, woken.Bag.FriendTreeLevel));
        // Waking the tree again does not pay the 30 apples a second time.
        Assert.Equal(30u, (await client.Ask<SUnlockFriendTree>(new CUnlockFriendTree())).Bag.FriendToken);

        // Apples come by the full hour, ten at this level. Picking after 59 minutes brings nothing
        // but does not start the hour anew, so one more minute is enough.
        village.Clock.Pass(TimeSpan.FromMinutes(59));
        Assert.Equal(30u, (await client.Ask<SFriendTokenTreeAdd>(new CFriendTokenTreeAdd())).Bag.FriendToken);
        village.Clock.Pass(TimeSpan.FromMinutes(1));
        var picked = await client.Ask<SFriendTokenTreeAdd>(new CFriendTokenTreeAdd());
        Assert.Equal((40u, 0u), (picked.Bag.FriendToken, picked.Bag.FriendTreeCount));

        Assert.Equal(2u, (await client.Ask<SFriendTreeUpgrade>(new CFriendTreeUpgrade())).Bag.FriendTreeLevel);
        Assert.Equal(ErrorCode.DwelloryMaxLevelError, await client.Refusal(new CFriendTreeUpgrade()));
        // The upgrade took no apples, so 40 - 25 leaves 15. One more than that is refused without
        // taking any, and exactly 15 can be spent.
        Assert.Equal(15u, (await client.Ask<SUseFriendToken>(new CUseFriendToken { Count = 25 })).Bag.FriendToken);
        Assert.Equal(ErrorCode.DwelloryNotEnoughError, await client.Refusal(new CUseFriendToken { Count = 16 }));
        Assert.Equal(0u, (await client.Ask<SUseFriendToken>(new CUseFriendToken { Count = 15 })).Bag.FriendToken);
    }

    [Fact]
    public async Task Neighbours_come_by_and_thieves_can_be_repaid()
    {
        await client.Ask<SUnlockFriendTree>(new CUnlockFriendTree());
        // Without a shield in the bag, no thief could be stopped, and one of the three kinds of
        // news would not come.
        await SpinUntil(SpinType.Sheild);
        Assert.NotEqual(0u, (await Bag()).Defense);
        var news = new SNewsList();
        // Lets days pass until all three kinds of news have appeared. Chance decides when, so the
        // loop ends with a message after 30 days.
        for (var day = 0; news.NewsList.DistinctBy(item => item.NewsType).Count() < 3; day++)
        {
            Assert.True(day < 30, "There must come guests, thieves, and thieves whom a shield stops.");
            village.Clock.Pass(TimeSpan.FromDays(1));
            news = await client.Ask<SNewsList>(new CNewsList());
            // Some ten pass by in a day. Who comes home finds the tree robbed by the last few at most.
            Assert.Equal(3 * (day + 1), news.NewsList.Count);
        }
        // Each shield has stopped one thief, then the next came through.
        Assert.Equal(0u, (await Bag()).Defense);
        Assert.All(news.NewsList, item => Assert.True(item.Time <= (ulong)village.Clock.GetUtcNow().ToUnixTimeMilliseconds()));
        var thieves = await client.Ask<SStealHistory>(new CStealHistory());
        // A thief took nothing exactly when a shield stopped him.
        Assert.All(thieves.StealHistory, caller => Assert.Equal(caller.Count == 0, caller.IsDefensed));

        // Paying back needs a raid of its own from the wheel. The history id tells which of the
        // thief's calls is settled by it.
        await SpinUntil(SpinType.Steal);
        var thief = thieves.StealHistory[0];
        Assert.True((await client.Ask<SGetStealLayout>(new CGetStealLayout { StolenId = thief.PlayerId })).IsRevenge);
        await client.Ask<SSteal>(new CSteal { StolenId = thief.PlayerId, HistoryId = thief.HistoryId });

        var left = (await client.Ask<SStealHistory>(new CStealHistory())).StealHistory;
        Assert.DoesNotContain(left, other => other.HistoryId == thief.HistoryId);
        await SpinUntil(SpinType.Steal);
        // The same neighbour may have stolen more than once. So another raid on him is revenge
        // just when a further entry of his is left.
        Assert.Equal(
            left.Any(other => other.PlayerId == thief.PlayerId),
            (await client.Ask<SGetStealLayout>(new CGetStealLayout { StolenId = thief.PlayerId })).IsRevenge);
    }

    [Fact]
    public async Task Some_neighbours_have_a_shield_which_leaves_only_what_lies_in_the_grass()
    {
        await client.Ask<SUnlockFriendTree>(new CUnlockFriendTree());
        await client.Ask<SFriendTreeUpgrade>(new CFriendTreeUpgrade());
        // The raided home and those that the bet adds are kept apart, so that shields have to turn
        // up in both groups.
        List<(uint Apples, bool IsDefended)> first = [], others = [];
        for (var raid = 0; raid < 40; raid++)
        {
            await SpinUntil(SpinType.Steal, bet: 2);
            var target = (await client.Ask<SGetStealLayout>(new CGetStealLayout())).PlayerId;
            var stolen = await client.Ask<SSteal>(new CSteal { StolenId = target });
            first.Add((stolen.StolenCount, stolen.IsDefensed));
            others.AddRange(stolen.BetPlayers.Select(other => (other.StolenCount, other.IsDefensed)));
        }
        // Of the 40 homes in first, 1 to 13 may have a shield. Such a home yields exactly 5
        // apples, and some home in each group must yield more.
        foreach (var loot in new[] { first, others })
        {
            var defended = loot.Where(home => home.IsDefended).ToList();
            Assert.InRange(defended.Count, 1, loot.Count / 3);
            Assert.All(defended, home => Assert.Equal(5u, home.Apples));
            Assert.Contains(loot, home => home.Apples > 5);
        }
    }

    [Fact]
    public async Task What_was_won_while_cooking_and_building_is_paid_by_the_tables()
    {
        var sync = new CSyncBagData
        {
            BagSyncData = new BagSyncData { CurrentHomeLevel = 3, IsUnlockFriendTree = true, LevelEnergy = { new BagSyncData.Types.LevelInfo { LevelId = 1000001, Count = 60 } } },
        };

        var reply = await client.Ask<SSyncBagData>(sync);

        // The full wheel of 120, 60 for the level, and 2 * 20 for reaching home level 3, which
        // makes 220.
        Assert.Equal(120u + 60 + 2 * 20, reply.Bag.SpinEnergy);
        Assert.Equal(sync.BagSyncData.LevelEnergy, reply.BagSyncData.LevelEnergy);
        // Told again, as after a lost answer.
        Assert.Equal(220u, (await client.Ask<SSyncBagData>(sync)).Bag.SpinEnergy);
        // The same level told by another kind of request is still the same win.
        Assert.Equal(220u, (await client.Ask<SSpinEnergyLevelAdd>(new CSpinEnergyLevelAdd { LevelId = 1000001, Count = 60 })).Bag.SpinEnergy);
        // The video for the same level is another win. No level brings more than the tables say.
        Assert.Equal(280u, (await client.Ask<SSpinEnergyLevelAdd>(new CSpinEnergyLevelAdd { LevelId = 1000001, Count = 60, IsAd = true })).Bag.SpinEnergy);
        // The count is cut to 100,000, so uint.MaxValue neither overflows nor pays out: 280 +
        // 100,000.
        Assert.Equal(100_280u, (await client.Ask<SSpinEnergyLevelAdd>(new CSpinEnergyLevelAdd { LevelId = 1000002, Count = uint.MaxValue })).Bag.SpinEnergy);

        // The tree was woken by the flag in the bag data alone and has borne its ten apples after
        // an hour.
        village.Clock.Pass(TimeSpan.FromHours(1));
        Assert.Equal(10u, (await Bag()).FriendTreeCount);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(35)]
    public async Task A_level_of_an_event_pays_only_in_rounds_that_the_player_has_met(int? calendarDay)
    {
        // Has to be set before the restart for the new server to start with it.
        village.CalendarDay = calendarDay;
        await Restart();
        var events = (await client.Ask<SGetResActivities>(new CGetResActivities())).Activities;
        // The number at the end of the event's id is the round, such as 12 in "summer12".
        var round = int.Parse(events.Single(activity => activity.ActivityId.StartsWith("summer")).ActivityId["summer".Length..]);
        village.Clock.Pass(TimeSpan.FromDays(1));
        var paid = new List<string>();

        // For round 12 this tries summer11 to summer14, of which 12 and 13 pay. "summer012" holds
        // the same number but is another id, so ids must match as text and not by value.
        foreach (var id in (string[])["made-up", $"streak{round}", $"summer0{round}", .. Enumerable.Range(round - 1, 4).Select(n => $"summer{n}")])
        {
            // Whether an id was paid shows in the growth of the energy. The level is the same
            // throughout, so the two that pay also prove that a level counts separately in each
            // round.
            var before = (await Bag()).SpinEnergy;
            var win = new CSpinEnergyLevelAdd { LevelId = 1000001, Count = 60, ActivityId = id };
            if ((await client.Ask<SSpinEnergyLevelAdd>(win)).Bag.SpinEnergy > before)
                paid.Add(id);
        }
        Assert.Equal([$"summer{round}", $"summer{round + 1}"], paid);
    }

    [Fact]
    public async Task Testers_get_their_wishes_and_players_do_not()
    {
        var energy = new CDwelloryDebug { DebugType = DebugType.AddSpinEnergy, DebugValue = -100 };
        // Players get the same error as for a request that does not exist.
        Assert.Equal(ErrorCode.ApiNotExistsError, await client.Refusal(energy));
        Assert.Equal(ErrorCode.ApiNotExistsError, await client.Refusal(new CSpinDebug { MultipleCount = 1, SpinType = SpinType.Gem }));

        village.AllowsCheats = true;
        await Restart();

        // 120 - 100 = 20: a negative value takes energy away.
        Assert.Equal(20u, (await client.Ask<SDwelloryDebug>(energy)).Bag.SpinEnergy);
        await client.Ask<SPrepareSpin>(new CPrepareSpin { AreaId = 100 });
        Assert.Equal(3u, (await client.Ask<SSpinDebug>(new CSpinDebug { MultipleCount = 1, SpinType = SpinType.Gem })).GemCount);

        // Who comes by brings apples, or takes some from the tree.
        async Task<Bag> Wish(DebugType wish, int value) =>
            (await client.Ask<SDwelloryDebug>(new CDwelloryDebug { DebugType = wish, DebugValue = value })).Bag;
        await client.Ask<SUnlockFriendTree>(new CUnlockFriendTree());
        var bag = await Wish(DebugType.AddFriendTreeCount, 20);
        // The thief takes at least one apple and leaves at least one. He takes from the tree and
        // not from the purse, so the next line can still compare with the same bag.
        Assert.InRange((await Wish(DebugType.AddStealHistory, 1)).FriendTreeCount, 1u, bag.FriendTreeCount - 1);
        Assert.InRange((await Wish(DebugType.AddVisitHistory, 1)).FriendToken, bag.FriendToken + 1, bag.FriendToken + 5);

        // A shield too many becomes energy.
        bag = await Wish(DebugType.AddDefenseTimes, 3);
        await client.Ask<SPrepareSpin>(new CPrepareSpin { AreaId = 101, UnlockCondition = FarHome });
        var spin = await client.Ask<SSpinDebug>(new CSpinDebug { MultipleCount = 1, SpinType = SpinType.Sheild });
        // The bag already held three shields. The spin costs 10 and the surplus shield brings 10,
        // so the energy ends where it began.
        Assert.Equal((3u, bag.SpinEnergy - 10 + 10, true), (spin.Bag.Defense, spin.Bag.SpinEnergy, spin.IsDefenseExceed));
    }

    /// <summary>
    /// Spins until the first slot of the wanted kind, which leaves its visit, raid or prize ready
    /// for the caller. Whatever else was won on the way stays in the bag, so callers have to read
    /// it afresh.
    /// </summary>
    async Task SpinUntil(SpinType type, uint bet = 1)
    {
        await client.Ask<SSpinEnergyLevelAdd>(new CSpinEnergyLevelAdd { LevelId = ++lastLevel, Count = 100_000 });
        // The kind is looked up in the first reel whatever the bet, which counts on the reels
        // holding the same kinds at the same offsets.
        var wheel = await client.Ask<SPrepareSpin>(new CPrepareSpin { AreaId = 101, UnlockCondition = FarHome });
        SSpin spin;
        do
            spin = await client.Ask<SSpin>(new CSpin { MultipleCount = bet });
        while (wheel.ReelList[0].ReelElements[(int)spin.ReelOffset].ItemType != (uint)type);
    }
}
