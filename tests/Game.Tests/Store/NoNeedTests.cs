/*
 * Plays a player who lacks nothing and checks what the game still sells or gives. HaveEverything
 * sets up that state; Belongings, Useless and Paid are snapshots taken before and after an action.
 * A price without a gain in Belongings fails, and so does a rise in Useless. One test taps through
 * the sample windows, one buys the rows of the shop, and one compares the advice on boosts with
 * the scores that levels really give.
 */
using Dwellory.Tools;
using Game.Tests.App;
using Game.Tests.Samples;
using static Dwellory.Tables.ConstDefine;

namespace Game.Tests.Store;

/// <summary>
/// The tree is grown, the jar full, every building owned, and cooking is free: what is sold to such a player must still change
/// something.
/// </summary>
public sealed class NoNeedTests : HomeGame
{
    /// <summary>
    /// Bounds SayYes, so that a question that comes back after each yes can't hold the test
    /// forever.
    /// </summary>
    const int MostSteps = 6;

    /// <summary>
    /// Only the names are passed on; the test finds the sample again by its window.
    /// </summary>
    public static TheoryData<string> Samples => [.. WindowSample.All.Where(static sample => sample.Level == 0).Select(static sample => sample.Window)];

    /// <summary>Taps every button of a window and says yes to whatever it asks. A window without a sample has no price.</summary>
    [Theory, MemberData(nameof(Samples))]
    public void Nothing_is_taken_that_changes_nothing(string window)
    {
        // Single also demands that no second sample, of whatever level, has the same window.
        var sample = WindowSample.All.Single(sample => sample.Window == window);
        HaveEverything();
        sample.Show(HaveEverything);
        PlaySeconds(1);
        // Paths are kept instead of buttons, because the window may be closed and opened again
        // within the loop, and then other nodes stand at the same paths.
        List<string> buttons = [.. ButtonsOf(window).Select(static button => button.Node.PathText())];
        foreach (var path in buttons)
        {
            // The list is copied first, since closing a window changes the set that is being
            // walked.
            foreach (var other in Habits.OpenWindows.Where(open => open is not UIWorldMainController && open.WindowName != window).ToList())
                other.Close();
            PlaySeconds(0.3f);
            if (!Windows.IsWindowOpened<UIWindow>(window))
            {
                // The last tap closed the window. What it spent is filled up again before the
                // window opens, so the next button meets the same rich player.
                HaveEverything();
                sample.Open();
                PlaySeconds(1);
            }
            // An earlier tap can have removed or covered this button; then there is nothing to
            // try.
            if (ButtonsOf(window).FirstOrDefault(button => button.Node.PathText() == path) is not { } button)
                continue;
            // Taken right before the tap, so that each button answers only for its own effect.
            var (before, idle, paid) = (Belongings(), Useless(), Paid());
            Tap(button.Node);
            SayYes(window);
            // A video's boost comes along into the level.
            if (UIRoot.Instance.IsShowingCookingLoading() || !SceneFsm.IsAtHome)
                return;
            var after = Belongings();
            // A price is a purchase, a watched video or any belonging that shrank.
            var isPaid = Paid() != paid || after.Any(thing => thing.Value < before[thing.Key]);
            // Gems that fall from 5000 to 4900 while nothing else rises fail here; if the candy
            // maker gains a level for them, the button passes.
            Assert.False(isPaid && !after.Any(thing => thing.Value > before[thing.Key]), $"{path} takes something and changes nothing.");
            // This holds for free gifts too. Useless lists its values in a fixed order, so Zip
            // compares each with its own earlier value.
            Assert.False(Useless().Zip(idle).Any(static thing => thing.First > thing.Second), $"{path} gives what has no use.");
        }
    }

    /// <summary>Each row of the shop, and each deal that may be drawn.</summary>
    [Fact]
    public void No_product_holds_what_has_no_use()
    {
        HaveEverything();
        foreach (var product in Config.Common.ShopConfigs)
        {
            // Read anew for each product, so that a failure names the product that caused it.
            var idle = Useless();
            StoreUIModel.Instance.Purchase(product.Id, new());
            // A product brings up either the payment sheet or a notice; only a sheet has to be
            // paid.
            PlayUntil(static () => Sheet.Shown is not null || Windows.GetOpenWindow<NoticeController>() is not null);
            if (Sheet.Shown is not null)
                StoreRun.Take();
            PlaySeconds(0.5f);
            Windows.ClearAllWindows();
            // Everything was closed, so the main window is opened again for the next product to
            // start from home.
            Windows.OpenWindow<UIWorldMainController>();
            Assert.False(Useless().Zip(idle).Any(static thing => thing.First > thing.Second), $"{product.Product_Id} holds what has no use.");
        }
        var deals = Config.Common.ShopDailySaleConfigs;
        // The draw is random, so each group is drawn 50 times. The comma after the id keeps it
        // from matching a longer id that starts with the same digits.
        Assert.All(deals.Select(static row => row.GroupType).Distinct(), group => Assert.All(Enumerable.Range(0, 50), _ =>
            Assert.DoesNotContain($"{RESOURCE_FRIENDTREE_UPGRADE_COST},", StoreUIModel.Instance.RandomDailySaleConfig(deals, group)!.Content)));
    }

    /// <summary>
    /// Walks the levels of all maps. What is expected for double profit comes from playing the same
    /// combo with and without the boost, so a changed level table needs no change here; the levels
    /// that refuse E_SupperCook are listed by name and in order.
    /// </summary>
    [Fact]
    public void A_boost_is_refused_in_those_levels_in_which_it_does_not_help()
    {
        List<string> cool = [];
        foreach (var level in Config.Maps.MapConfigDict.Values.SelectMany(static map => map.CopyConfigs))
        {
            // IsWanted passes no level, so the level has to be chosen here before it asks.
            StartCollection.Instance.Init(level.LevelId, null);
            Assert.Equal(ScoreOf(BoostTypeEnum.E_DoubleProfit) > ScoreOf(), IsWanted(BoostTypeEnum.E_DoubleProfit));
            if (!IsWanted(BoostTypeEnum.E_SupperCook))
                cool.Add(LevelIds.NameOf(level.LevelId));
            Assert.True(IsWanted(BoostTypeEnum.E_InstantCook));
            // NotEqual on two booleans means that exactly one is true: E_AutoServe is refused in
            // the combo coin levels and wanted in the others.
            Assert.NotEqual(level.LevelPassType == (int)GamePassTypeEnum.E_ComboCoin, IsWanted(BoostTypeEnum.E_AutoServe));

            // Called without arguments it gets an empty list, which gives the score to compare
            // with.
            int ScoreOf(params List<BoostTypeEnum> boosts)
            {
                var result = new LevelCollection(level.LevelId, boosts, EActivityType.NONE, boosts).LevelResult;
                result.OnCombo(5);
                return result.CurrentScore;
            }
        }
        // Until the first wok comes, noodles only boil.
        Assert.Equal(["3-1", "3-2", "3-3", "3-4", "3-5"], cool);

        // NoNeedOf answers with a reason against the boost; null means that there is none.
        static bool IsWanted(BoostTypeEnum boost) => BoostUse.NoNeedOf(boost, EActivityType.NONE) is null;
    }

    /// <summary>
    /// Buttons that a finger could reach now: visible, with a spot to aim at, and not named as a
    /// close button. A window that is not open has none.
    /// </summary>
    static IEnumerable<Button> ButtonsOf(string window) => Windows.IsWindowOpened<UIWindow>(window)
        ? Windows.GetUIWindow<UIWindow>(window)!.Node.GetAllInTree<Button>(hidden: false).Where(static button =>
            Aim.At(button.Node) is not null && !button.Node.Name.Contains("close", StringComparison.OrdinalIgnoreCase))
        : [];

    /// <summary>Answers questions, buys in the test store and watches videos to their end.</summary>
    static void SayYes(string window)
    {
        // Each step gives the game a second to bring up its next question, and the first step
        // without one ends the loop.
        for (var step = 0; step < MostSteps; step++)
        {
            PlaySeconds(1);
            // A BreakSheet is a sheet too, so it must be asked for first: it is waited out, while
            // other sheets are tapped.
            if (Sheet.Shown is BreakSheet)
                PlayUntil(static () => Sheet.Shown is not BreakSheet);
            else if (Sheet.Shown is not null)
            {
                if (!Finger.Tap("TakeButton", "ConnectButton"))
                    return;
            }
            else if (Habits.TopWindow is not NoticeController notice || notice.WindowName == window || !Finger.Tap(notice.OKButton.Node))
                return;
        }
    }

    /// <summary>All of which such a player can use more.</summary>
    static Dictionary<string, long> Belongings()
    {
        // The tree's cost, shells and fragments are left out because Useless counts them, and
        // energy because cooking is free.
        var things = Config.Common.ResourceConfigs.Select(static row => row.Id)
            .Where(static id => id is not (RESOURCE_FRIENDTREE_UPGRADE_COST or RESOURCE_SHELL or RESOURCE_ENERGY_ID) && !IsFragment(id))
            .ToDictionary(static id => $"resource {id}", static id => (long)Player.GetResourceAmount(id));
        things["candy maker"] = CandyMakerModule.Instance.Level;
        // Whole steps of 600,000, so that time merely passing rarely looks like a price: 3,599,000
        // and 3,010,000 both give 5.
        things["free cooking"] = EnergyModel.Instance.EnergyUnlimitedLeftTime() / 600_000;
        things["task"] = GameMain.App.DailyTaskManager.CurrentDailyTask?.Id ?? 0;
        return things;
    }

    /// <summary>Of these, more would be for nothing.</summary>
    static float[] Useless() =>
    [
        Player.FriendTreeCost, Player.GetResourceAmount(RESOURCE_SHELL), BuffModel.Instance.CalculateResourceBuffFactor(RESOURCE_SHELL),
        Player.UserCurrency.Where(static owned => IsFragment(owned.Key)).Sum(static owned => owned.Value),
    ];

    /// <summary>
    /// Money and videos leave no trace in Belongings as a price, so they are counted here.
    /// </summary>
    static (long, int) Paid() => (StorageManager.Instance.GetStorage<StorageCommon>().RevenueCount, Player.StorageCook.AdVideoWatchCount.Values.Sum());

    static void HaveEverything() => HaveEverything(withEvents: true);

    /// <summary>
    /// Sets fixed amounts instead of adding to them, so it can be called again in mid-test to
    /// restore the state. Without events, buildings that belong to an activity stay locked.
    /// </summary>
    internal static void HaveEverything(bool withEvents)
    {
        // The Egg Hunt doesn't open for who has all its nests.
        foreach (var building in HomeMap.Map.Areas.Values.SelectMany(static area => area.BuildingPointDict.Values)
            .SelectMany(static point => point.BuildingDict.Values))
            if (building is { IsUnlock: false, Config.OpenActivityType: var ofEvent and not (int)EActivityType.OPS_EVENT_TYPE_EASTER }
                && (withEvents || ofEvent == 0))
                building.Unlock();
        FriendTreeModule.Instance.Unlock();
        GameNetConnection.Instance.RequestDebug(DebugType.ChangeTreeLevel, FriendTreeModule.Instance.MaxLevel);
        Player.SetResourceAmount(RESOURCE_GEM_ID, 5000, dispathEvent: true);
        Player.SetResourceAmount(RESOURCE_CANDY_ID, CandyMakerModule.Instance.GetCurrentLevelLimit(), dispathEvent: true);
        EnergyModel.Instance.SetEnergy(EnergyModel.Instance.MaxEnergy() - 1);
        EnergyModel.Instance.SetEnergyUnlimitedTimeDirectly(3_600_000);
        // Gives the requested tree level time to arrive before it is checked.
        PlaySeconds(0.5f);
        // Guards the premise of the class: with a tree that still grows, its cost would be of use.
        Assert.True(FriendTreeModule.Instance.IsFullyGrown);
    }

    static UserDataMoudule Player => UserDataMoudule.Instance;
}
