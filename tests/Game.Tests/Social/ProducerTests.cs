/*
 * Plays the friend tree and the candy maker on the home map and checks module state, player
 * amounts and notice bubbles against exact numbers. Player, Tree and Maker look their singletons
 * up again at each use and so stay right after a restart. Lost messages are staged through
 * Server.Fault, long waits through Server.Skip or ComeBackQuietly. Amounts carry over from step to
 * step within a test, so a change to one number shifts those that follow.
 */
using Dwellory.Tools;
using Game.Tests.App;
using static Dwellory.Tables.ConstDefine;

namespace Game.Tests.Social;

/// <summary>The friend tree and the candy maker on the hill, by real clicks.</summary>
public sealed class ProducerTests : HomeGame
{
    const int AppleCart = 3101670;

    static UserDataMoudule Player => UserDataMoudule.Instance;
    static FriendTreeModule Tree => FriendTreeModule.Instance;
    static CandyMakerModule Maker => CandyMakerModule.Instance;

    /// <summary>
    /// Reads the one visible label below a component. Assert.Single stops the test when there is
    /// none or more than one.
    /// </summary>
    static string Says(Component? bubble) => Assert.Single(bubble!.Node.GetAllInTree<Label>(hidden: false)).Text;

    /// <summary>
    /// Aims once and taps that spot twice, so the second tap lands there even if the first has
    /// hidden or moved the button. The callers then check that the effect came once. A path that
    /// can't be hit gives no position, and Value throws.
    /// </summary>
    static void TapTwice(string path)
    {
        PlaySeconds(0.5f);
        var place = Aim.At(path)!.Value;
        Pointer.Tap(place);
        Play(3);
        Pointer.Tap(place);
        Play(1);
    }

    static void TapPoint(int pointId)
    {
        HomeMap.TapPoint(pointId);
        PlaySeconds(0.6f);
    }

    /// <summary>The second click of a double click finds an empty producer, and must not be told so.</summary>
    static void DoubleClickPoint(int pointId)
    {
        HomeMap.TapPoint(pointId);
        PlaySeconds(0.15f);
        Pointer.Tap(Pointer.Position);
        PlaySeconds(0.4f);
        Assert.IsType<UIWorldMainController>(Habits.TopWindow);
    }

    /// <summary>Starts the game again, and sends away whatever greets.</summary>
    void ComeBackQuietly(TimeSpan later = default)
    {
        ComeBack(later);
        // The queue is emptied before time passes, or its popups could open during the next two
        // seconds.
        GameMain.App.WorldMgr.PopupSteps.Clear();
        PlaySeconds(2);
        foreach (var path in Windows.AllUIWindows.Keys.Where(static path => path != UIWorldMainController.Path).ToList())
            Windows.CloseWindow(path, destroy: true);
        PlaySeconds(0.5f);
    }

    [Fact]
    public void The_tree_wakes_is_picked_grows_again_and_is_upgraded()
    {
        HomeMap.BuildUpTo(AppleCart);
        PlaySeconds(2);
        TapPoint(BUILDING_POINT_FRIEND_TREE);
        Assert.Equal((false, 0), (Tree.IsUnlock(), Player.FriendCoin));

        // The first tap tells the server. When that fails, the next one does.
        Tree.GuideUnlock();
        Server.Fault = static request => request == nameof(CUnlockFriendTree) ? WireFault.RequestLost : WireFault.None;
        TapPoint(BUILDING_POINT_FRIEND_TREE);
        Tap("ButtonObject/RetryButton");
        Server.Fault = static _ => WireFault.None;
        PlaySeconds(0.5f);
        DoubleClickPoint(BUILDING_POINT_FRIEND_TREE);
        SavePicture("tree-picked");
        PlaySeconds(2.5f);
        Assert.Equal((true, true, 30, 0), (Tree.IsUnlock(), Tree.IsAwake, Player.FriendCoin, Tree.FriendTreeCoinsNum));
        Assert.StartsWith("59:", Says(Tree.FriendTree!.FriendTreeNotice));
        Assert.Equal("default", Tree.FriendTree.CurrentBuilding!.Figure!.Skin); // no apple hangs
        Shoot("tree-empty");
        // Who asks it for more hears when, and how to get more each time.
        TapPoint(BUILDING_POINT_FRIEND_TREE);
        Tap("ButtonObject/RetryButton");
        PlaySeconds(0.5f);
        Windows.GetOpenWindow<UIFriendTreeController>()!.Close();

        for (var harvest = 1; harvest <= 2; harvest++)
        {
            // Two hours outlast the countdown, which stood below one hour, so new apples are due.
            // The second round shows that picking starts the countdown again.
            Server.Skip(TimeSpan.FromHours(2));
            PlayUntil(static () => Tree.FriendTreeCoinsNum > 0);
            Assert.StartsWith("Apple", Tree.FriendTree.CurrentBuilding!.Figure!.Skin);
            Shoot("tree-grown");
            // Neighbours come by meanwhile, and bring or take some.
            var (held, hanging) = (Player.FriendCoin, Tree.FriendTreeCoinsNum);
            Assert.Equal($"{hanging}", Says(Tree.FriendTree.FriendTreeNotice));
            Tap(Tree.FriendTree.FriendTreeNotice!.Node.Children[0]);
            PlaySeconds(3);
            Assert.Equal((held + hanging, 0), (Player.FriendCoin, Tree.FriendTreeCoinsNum));
            Assert.StartsWith("59:", Says(Tree.FriendTree.FriendTreeNotice));
        }

        // One short of the price: the upgrade below takes 14 down to 9, so it costs 5, and 4 only
        // brings a notice.
        Player.SetResourceAmount(RESOURCE_FRIENDTREE_UPGRADE_COST, 4, dispathEvent: true);
        TapPoint(BUILDING_POINT_FRIEND_TREE_UPGRADE);
        Tap("UpgradeGroup/UpgradeButton");
        Assert.NotNull(Windows.GetOpenWindow<NoticeController>());
        Windows.GetOpenWindow<NoticeController>()!.Close();

        Player.SetResourceAmount(RESOURCE_FRIENDTREE_UPGRADE_COST, 14, dispathEvent: true);
        Server.Fault = static request => request == nameof(CFriendTreeUpgrade) ? WireFault.RequestLost : WireFault.None;
        Tap("UpgradeGroup/UpgradeButton");
        Tap("ButtonObject/RetryButton");
        // The request never arrived, so level and fertilizer must be untouched; the client may not
        // charge ahead of the answer.
        Assert.Equal((1, 14), (Tree.Level, Player.FriendTreeCost));

        Server.Fault = static _ => WireFault.None;
        TapTwice("UpgradeGroup/UpgradeButton");
        PlaySeconds(1.5f);
        SavePicture("tree-growing");
        PlayUntil(static () => Windows.GetOpenWindow<UIFriendTreeLevelUpController>() is not null);
        Assert.Equal((2, 9, 13000302), (Tree.Level, Player.FriendTreeCost, Tree.FriendTree.CurrentBuilding!.Id));

        // Nobody collects for a tree that can't grow any more.
        Proceeds fertilizer = new(RESOURCE_FRIENDTREE_UPGRADE_COST, 1);
        Assert.Null(UserDataMoudule.NoNeedOf(fertilizer));
        // Null means that the item is of use; at the highest level the same call has to return
        // something.
        Player.FriendTreeLevel = Tree.MaxLevel;
        Assert.NotNull(UserDataMoudule.NoNeedOf(fertilizer));
    }

    [Fact]
    public void A_tree_whose_story_was_missed_wakes_on_the_next_entry()
    {
        HomeMap.BuildUpTo(AppleCart);
        PlaySeconds(2);
        // GuideUnlock is left out here and nobody taps the tree, so the unlocking and the 30 coins
        // must come from the restart alone.
        ComeBackQuietly();
        Assert.Equal((true, 30), (Tree.IsUnlock(), Player.FriendCoin));
    }

    [Fact]
    public void The_candy_maker_is_emptied_refills_while_away_and_is_upgraded()
    {
        Player.PassLevel(1, Config.Common.GlobalConfig.HourlyBonusUnlockCondition - 1);
        Assert.False(Maker.EnableShow);
        Player.PassLevel(1, Config.Common.GlobalConfig.HourlyBonusUnlockCondition);
        Player.SetResourceAmount(RESOURCE_CANDY_ID, 5, dispathEvent: true);
        PlaySeconds(2);
        ComeBackQuietly();
        Tap("BuildButton/ButtonBg");
        PlaySeconds(1.5f);
        TapPoint(BUILDING_POINT_CANDY);
        PlaySeconds(1);
        Assert.Equal((BuildUIMode.Normal, 5), (GameMain.App.WorldMgr.BuildUIMode, Player.Candy)); // whoever builds only leaves the building
        HomeMap.AimAt(BUILDING_POINT_CANDY);
        Shoot("candy-ready");
        DoubleClickPoint(BUILDING_POINT_CANDY);
        SavePicture("candy-flying");
        // 5 candies plus the batch of 3 make 8, though two clicks came.
        Assert.Equal((8, 0), (Player.Candy, Maker.CurrentCandyMakerNum));
        PlaySeconds(3);
        Assert.StartsWith("01:59:", Says(HomeMap.Point(BUILDING_POINT_CANDY).CandyNotice));

        // One batch, however long the game was closed; only what fits is taken.
        ComeBackQuietly(TimeSpan.FromHours(9));
        // At two hours a batch, nine hours would make four batches or 12 candies if they piled up;
        // it stays at 3.
        Assert.Equal(3, Maker.CurrentCandyMakerNum);
        TapPoint(BUILDING_POINT_CANDY);
        TapTwice("BottomGroup/UpgradeButton");
        // 8 + 3 would be 11, but the jar stops at 10 and the maker still ends empty, so the candy
        // too many is not kept for later.
        Assert.Equal((10, 0), (Player.Candy, Maker.CurrentCandyMakerNum));

        // Nobody pays for a batch that the full jar refuses.
        PlaySeconds(3);
        TapPoint(BUILDING_POINT_CANDY);
        PlaySeconds(0.5f);
        Tap(Windows.GetOpenWindow<UICandyMakerBuyController>()!.Part("UICandyMakerBuy/BgImage/BottomGroup/BuyButton"));
        Shoot("candy-no-room");
        Tap("notice/ButtonObject/RetryButton");
        Assert.Equal(50, Player.Gem);
        // 7 leaves room for exactly the 3 of a batch. Two taps buy one: 50 gems become 40.
        Player.SetResourceAmount(RESOURCE_CANDY_ID, 7, dispathEvent: true);
        TapTwice("BottomGroup/BuyButton");
        Assert.Equal((40, 3), (Player.Gem, Maker.CurrentCandyMakerNum));
        Player.SetResourceAmount(RESOURCE_CANDY_ID, 10, dispathEvent: true);
        PlaySeconds(0.5f);
        TapPoint(BUILDING_POINT_CANDY);
        Shoot("candy-full");
        Tap("BottomGroup/ConfirmButton");

        PlaySeconds(0.5f);
        // Read before the upgrade, since the building at the point is replaced; level 2 must then
        // have the next id.
        var look = HomeMap.Point(BUILDING_POINT_CANDY).CurrentBuilding!.Id;
        TapPoint(BUILDING_POINT_CANDY_UPGRADE);
        TapTwice("UpgradeGroup/UpgradeButton");
        PlaySeconds(0.4f);
        SavePicture("candy-growing");
        PlayUntil(static () => Windows.GetOpenWindow<UIFriendTreeLevelUpController>() is not null);
        // The full jar left the 3 bought candies in the maker, and the upgrade adds 4 to them. Its
        // price is 20 of the 40 gems.
        Assert.Equal((2, 20, 3 + 4), (Maker.Level, Player.Gem, Maker.CurrentCandyMakerNum));
        Assert.Equal(look + 1, HomeMap.Point(BUILDING_POINT_CANDY).CurrentBuilding!.Id);

        // Uses the limit of the new level rather than the 10 from before, so that the jar is full
        // again and collecting opens the window instead.
        Player.SetResourceAmount(RESOURCE_CANDY_ID, Maker.GetCurrentLevelLimit(), dispathEvent: true);
        Maker.CheckCollect();
        PlaySeconds(0.5f);
        var picture = Windows.GetOpenWindow<UICandyMakerBuyController>()!.Part<Image>("UICandyMakerBuy/BgImage/MiddleGroup/CandyMakerGroup");
        Assert.Equal(("CandyMaker_2", "7"), (picture.Sprite?.Name, Says(picture)));
    }
}
