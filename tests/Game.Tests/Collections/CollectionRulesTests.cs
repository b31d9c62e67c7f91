/*
 * Checks the rules of the collection events on the models themselves, mostly without tapping.
 * Begin returns to a given day and qualifies the player; Skip moves the server's clock and lets
 * the game learn of it. The tests then collect, draw and claim by direct calls and compare purse,
 * step and storage before and after. Where chance decides, they draw often enough to see all
 * results or compute the expected purse from the very draw. The last tests change the activities
 * that the server sends, to see what a broken or ended one does.
 */
using Dwellory.Tools;
using Game.Tests.App;
using static Dwellory.GreenbackTreasureModel;
using static Dwellory.Tools.CollectionRun;

namespace Game.Tests.Collections;

public sealed class CollectionRulesTests : HomeGame
{
    static UserDataMoudule Player => UserDataMoudule.Instance;

    [Fact]
    public void Petals_follow_bet_and_buff_and_every_third_chest_holds_a_piece_that_is_still_needed()
    {
        var petals = SpringChallengeModel.Instance;
        HomeMap.BuildUpTo(3101670);
        Assert.False(petals.IsActivityOpened());
        // Before the player qualifies the event is closed, and an item reported to it is not
        // counted.
        Assert.Equal(0, Collect(SpinActivityTargetItemFromType.Visit));
        Qualify();
        (Player.HomeLevel, SpinModule.Instance.SpinBet) = (10, 3);
        Assert.Equal(6, Collect(SpinActivityTargetItemFromType.StealBlocked));

        var record = petals.GetActivityStorageData();
        // A spin with bet 3 adds 0.75 at either end of the scale. A Visit leaves the doubling off
        // even at 100, whereas two spins for coins switch it on and set the value back to 0.
        record.CurrProbability = -100;
        petals.OnSpinOnceSuccess(SpinRewardType.Coins, 3);
        Assert.Equal((false, -99.25f), (petals.IsDoubleDrop(), record.CurrProbability));
        record.CurrProbability = 100;
        petals.OnSpinOnceSuccess(SpinRewardType.Visit, 3);
        Assert.Equal((false, 100.75f), (petals.IsDoubleDrop(), record.CurrProbability));
        petals.OnSpinOnceSuccess(SpinRewardType.Coins, 3);
        petals.OnSpinOnceSuccess(SpinRewardType.Coins, 3);
        Assert.Equal((true, 0f), (petals.IsDoubleDrop(), record.CurrProbability));
        // Collect returns the total: six from before and now twice six, 6 + 12 = 18.
        Assert.Equal(18, Collect(SpinActivityTargetItemFromType.StealBlocked));

        // Makes the next chest the twelfth, and 12 is a multiple of three. With five of the first
        // and third piece in hand, only the second can be drawn; once that is complete as well,
        // 101 or 501 comes instead.
        record.OpenedChestCount = 11;
        Give(21130001, 5);
        Give(21130003, 5);
        Assert.Equal(25, petals.GetItemTargetAmount());
        Assert.Equal([21130002], Draws());
        Give(21130002, 5);
        Assert.Equal([101, 501], Draws());

        // A chest that is paid for when the run ends is opened at home.
        record.CurrItemCount = 40;
        var wealth = Player.Gem + Player.BuildCoin;
        // Nothing is paid while the event runs, one chest after its end, and nothing when asked
        // again.
        Assert.Empty(petals.PayLeftRewards());
        Skip(TimeSpan.FromDays(7));
        Assert.Equal(Assert.Single(petals.PayLeftRewards()).m_Amount + wealth, Player.Gem + Player.BuildCoin);
        Assert.Empty(petals.PayLeftRewards());

        // Sixty draws make it all but certain that each possible reward turns up; what is compared
        // is the sorted set of ids.
        List<int> Draws() => [.. Enumerable.Range(0, 60).Select(
            _ => petals.RandomChestReward(petals.GetResourcesListFromChest()).Id).Distinct().Order()];

        // Goes through the event dispatcher as a spin does, and plays two frames so that the model
        // has counted before the total is read.
        int Collect(SpinActivityTargetItemFromType from)
        {
            EventDispatcher.Instance.DispatchEvent(new SpinActvityGetTargetItem(from, default, ""));
            Play(2);
            return petals.GetItemCollectedAmount();
        }
    }

    [Fact]
    public void A_lantern_extra_is_earned_by_lanterns_in_time_whenever_it_is_taken_and_lost_by_late_ones()
    {
        Begin(LanternWeek);
        var (lanterns, diamonds) = (LanternFestivalModel.Instance, Player.Gem);
        lanterns.CollectItem(lanterns.GetItemTargetAmount(), default, "");
        Skip(TimeSpan.FromHours(3));
        Assert.True(lanterns.GetExtraRewardLeftTime() < 0);
        lanterns.PopReward();
        lanterns.ClaimReward();
        // The second claim must do nothing: one step and ten diamonds are all that may come. The
        // time for the next step's extra starts in full after it.
        lanterns.ClaimReward();
        Assert.Equal((1, diamonds + 10), (lanterns.GetCurrStepIdx(), Player.Gem));
        Assert.Equal(lanterns.GetExtraRewardTime(), lanterns.GetExtraRewardLeftTime());

        var boosts = Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook);
        Skip(TimeSpan.FromMilliseconds(lanterns.GetExtraRewardTime() + 1));
        // Fills the next four steps at once, after the time for the extra has run out, and leaves
        // 7 over. So the step goes from 1 to 5, and the boosts stay as they were.
        lanterns.CollectItem(30 + 55 + 240 + 60 + 7, default, "");
        var coins = Player.BuildCoin;
        // Time is let run out again before each claim, so no step in this loop can earn its extra.
        while (lanterns.CanClaimReward())
        {
            Skip(TimeSpan.FromMilliseconds(lanterns.GetExtraRewardTime() + 1));
            lanterns.PopReward();
            lanterns.ClaimReward();
        }
        Assert.Equal((5, 7, diamonds + 10, coins + 2000, boosts),
            (lanterns.GetCurrStepIdx(), lanterns.GetItemCollectedAmount(), Player.Gem, Player.BuildCoin,
                Player.GetResourceAmount((int)BoostTypeEnum.E_SupperCook)));
    }

    [Fact]
    public void A_draw_is_granted_once_and_only_when_paid_and_spare_pieces_turn_into_clovers()
    {
        Begin(CloverChests);
        var boxes = GreenbackTreasureModel.Instance;
        // The rolls 6 and 7 lie on either side of a border between two items, while 0 and 99 test
        // the ends.
        Assert.Equal([21130023, 21130023, 21130022, 101], new[] { 0, 6, 7, 99 }.Select(roll => boxes.ItemAt(roll).m_Id));

        var blue = boxes.LotteryItemList.Find(static item => item.m_Id == 21130021)!;
        // With three in hand, two of the four blue pieces still fit up to five and are merged into
        // one entry. The other two are spare and stay single entries worth three clovers each.
        Give(blue.m_Id, 3);
        Assert.Equal([(blue.m_Id, 2, 0), (21130022, 1, 0), (blue.m_Id, 1, 3), (blue.m_Id, 1, 3)],
            MergeLotteryResult([blue, boxes.ItemAt(7), blue, blue, blue])
                .Select(static item => (item.m_Id, item.m_Amount, item.m_GreenbackAmount)));

        // Ten draws always hold a purple item. Drawing costs nothing yet: the claim is refused
        // with 20 clovers, and neither clovers nor count change.
        Assert.Contains(boxes.LotteryTen(), static item => item.m_Rarity == LotteryItemRarity.Purple);
        Assert.False(boxes.ClaimLotteryResult(isOpenOnce: false));
        Assert.Equal((20, 0), (boxes.GetGreenbackAmount(), boxes.GetCurrOpenChestTimes()));
        // The first chest of the day is free and leaves 20, the second costs 10. A claim without a
        // new draw is refused, and the next day's chest is free again.
        Assert.Equal([20, 10], new[] { OpenOne(), OpenOne() });
        Assert.False(boxes.ClaimLotteryResult(isOpenOnce: true));
        Skip(TimeSpan.FromDays(1));
        Assert.Equal(10, OpenOne());

        // Who has all pieces gets what the boxes show, and pays for it.
        foreach (var piece in boxes.LotteryItemList.Where(static item => !item.IsBoost))
            Player.SetResourceAmount(piece.m_Id, 5, false);
        Player.SetResourceAmount(boxes.CurrencyId, boxes.GetActivityConfig()!.TenTimesPrice, false);
        // A copy of the purse from before the draw. The price is exactly what the player owns, so
        // the clovers start at 0 and grow by the spare pieces; boosts are added as they are.
        var purse = Player.UserCurrency.ToDictionary();
        purse[boxes.CurrencyId] = 0;
        foreach (var item in boxes.LotteryTen())
            if (item.IsBoost)
                purse[item.m_Id] = purse.GetValueOrDefault(item.m_Id) + item.m_Amount;
            else
                purse[boxes.CurrencyId] += item.m_GreenbackAmount;
        Assert.True(boxes.ClaimLotteryResult(isOpenOnce: false));
        Assert.Equal(purse, Player.UserCurrency.ToDictionary());

        // The tent may come as a reward, too: nothing waits to be built then.
        Assert.True(boxes.IsAnyFragmentFull());
        foreach (var piece in boxes.LotteryItemList.Where(static item => !item.IsBoost))
            HomeMap.Map.RewardBuilding(FragmentCard.BuildingOf(piece.m_Id)!.Id, autoBuild: true);
        Assert.False(boxes.IsAnyFragmentFull());

        // One clover short, and today's free chest is gone: the draw itself works, but the claim
        // refuses it. A day later the same purse is enough, as that chest is free.
        Player.SetResourceAmount(boxes.CurrencyId, boxes.GetActivityConfig()!.OncePrice - 1, false);
        boxes.LotteryOnce();
        Assert.False(boxes.ClaimLotteryResult(isOpenOnce: true));
        Skip(TimeSpan.FromDays(1));
        boxes.LotteryOnce();
        Assert.True(boxes.ClaimLotteryResult(isOpenOnce: true));

        int OpenOne()
        {
            // Without this a drawn blue piece could be a spare one and add clovers to the amount
            // that is compared.
            Player.SetResourceAmount(blue.m_Id, 0, false);
            boxes.LotteryOnce();
            Assert.True(boxes.ClaimLotteryResult(isOpenOnce: true));
            return boxes.GetGreenbackAmount();
        }
    }

    [Fact]
    public void Drops_keep_their_range_and_double_strictly_inside_their_window()
    {
        var drops = new SlotDrops("4,10,20#4,1,2", "2,1.5", "3600,7200");
        // The rolls run from 30 to 57, three times 10 to 19, so the upper number 20 is never
        // rolled. 300 rolls are enough to meet both ends.
        var rolls = Enumerable.Range(0, 300).Select(_ => drops.On(4, bet: 2, isDouble: true)!.Roll()).ToList();
        Assert.Equal((30, 57), (rolls.Min(), rolls.Max()));
        // The window is given in seconds and asked in milliseconds. Both borders lie outside:
        // 3,600,000 and 7,200,000 give 0, and one millisecond before the end gives 1.
        Assert.Equal(
            [0, 3_599_999, 1, 0], new[] { 3_600_000, 3_600_001, 7_199_999, 7_200_000 }.Select(at => drops.DoubleDropLeft(at)));
    }

    /// <summary>
    /// The third value must stand in the activity's settings exactly so, because an x is put before
    /// it there. If it weren't found, nothing would be broken.
    /// </summary>
    [Theory]
    [InlineData(PetalWeek, "petalweek", "90,5,5,0,0")]
    [InlineData(LanternWeek, "lanternweek", "501,2000")]
    [InlineData(CloverChests, "cloverchests", "5#15#30")]
    [InlineData(EggHunt, "egghunt", "33003106,50")]
    public void A_bad_number_closes_its_one_activity(int day, string id, string number)
    {
        Qualify();
        Server.Change<SGetResActivities>(list =>
        {
            var broken = list.Activities.Single(activity => activity.ActivityId.StartsWith(id, StringComparison.Ordinal));
            broken.Config = broken.Config.Replace(number, "x" + number);
        });
        TestLog.Expect("can't be set up");
        PlaySeconds(1.1f);
        ComeBack(TimeSpan.FromDays(day));
        PlaySeconds(1);
        // Finds the buttons that show something other than the text for a finished event; there
        // may be none. The daily sale must go on, since one bad activity may not take the others
        // along.
        Assert.Empty(UIRoot.Instance.Node.GetAllInTree<CollectionButton>(hidden: false).FindAll(
            static button => button.Part<Label>("Root/TimeText").Text != LocalizationManager.Instance.GetLocalizedString("&key.UI_collect_over")));
        Assert.True(StoreDailySaleModel.Instance.GetActivityLeftTime() > 0);
    }

    [Fact]
    public void The_other_treasure_type_opens_the_same_boxes_and_a_manual_end_closes_them()
    {
        Begin(CloverChests);
        var (boxes, run) = (GreenbackTreasureModel.Instance, new ResActivity());
        APIManager.Instance.Send<CGetResActivities, SGetResActivities>(
            new(), list => run = list.Activities.Single(static one => one.ActivityType.EndsWith("_TREASURE")),
                static (_, _, _) => { });
        // The answer arrives some frames later; until then run is an empty activity, and changing
        // it would be lost.
        Play(3);
        (run.ActivityId, run.ActivityType) = ("banknotes", nameof(EActivityType.OPS_EVENT_TYPE_GREENBACK_TREASURE));
        foreach (var isEnded in (bool[])[false, true])
        {
            // The new id brings 20 clovers on top of the 20 from Begin. The second pass has the
            // same id, so it adds none and just closes the event.
            run.ManualEnd = isEnded;
            ActivityModel.Instance.ParseActivityServerData(new() { Activities = { run } });
            Assert.Equal(
                ("banknotes", !isEnded, 40), (boxes.ActivityId, boxes.IsActivityOpened(), boxes.GetGreenbackAmount()));
        }
    }

    /// <summary>
    /// The server's clock alone moves first; the heartbeat is what brings the new time to the game.
    /// </summary>
    void Skip(TimeSpan time)
    {
        Server.Skip(time);
        APIManager.Instance.HeartBeat();
        Play(10); // each frame takes one answer, and visitors have come meanwhile
    }

    void Begin(int day)
    {
        ComeBack(TimeSpan.FromDays(day));
        Qualify();
    }
}
