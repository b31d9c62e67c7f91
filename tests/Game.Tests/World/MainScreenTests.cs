/*
 * Plays the main screen through taps, presses and simulated time, then reads the result from the
 * labels, cards and windows on show and from the build mode of the world manager. A purchase runs
 * through Select, which opens a point's shelf, Choose, which picks a card, and a tap on the
 * confirm tick, after which the mode falls back to Normal. The steps are parted by PlaySeconds or
 * PlayUntil, because a tap only counts once the animation or window before it is ready. Resources
 * and progress are set up directly on the player and the map.
 */
using Dwellory.Tools;
using Game.Tests.App;
using static Dwellory.Tables.ConstDefine;

namespace Game.Tests.World;

/// <summary>The main screen by real clicks: its gates, its modes, and buying from the shelf.</summary>
public sealed class MainScreenTests : HomeGame
{
    /// <summary>
    /// Ids of building points, not of buildings. A building's id is its point's id times ten plus
    /// the number of its look: look 2 of the gate is 3100310 * 10 + 2 = 31003102.
    /// </summary>
    const int Gate = 3100310, Diner = 3101620, MailBox = 3100500, Fountain = 3100530, GreatLantern = 3110080;
    const string Confirm = "DetermineButton/ButtonBg", Cancel = "CancelButton/ButtonBg";

    static UserDataMoudule Player => UserDataMoudule.Instance;
    static UIWorldMainController Main => Windows.GetUIWindow<UIWorldMainController>()!;
    static BuildUIMode Mode => GameMain.App.WorldMgr.BuildUIMode;

    /// <summary>
    /// Looked up anew at each use, so it follows the shelf when another point is selected; a list
    /// kept from before would not.
    /// </summary>
    static List<UIWorldMainBuildInformationItemController> Cards =>
        Main.Node.GetAllInTree<UIWorldMainBuildInformationItemController>(hidden: false);

    /// <summary>
    /// Gives the text as drawn, with its thousands separator, so amounts are compared as "1,500"
    /// and not as numbers.
    /// </summary>
    static string Counter(string name) => Main.Node.FindDeep(name)!.Get<Label>("BgImage/NumberText")!.Text;

    /// <summary>All that the bubble over the chosen card says.</summary>
    static string Bubble => string.Join(" | ", Assert.Single(Main.Node.GetAllInTree<UIWorldMainDialogInformationController>())
        .Node.GetAllInTree<Label>(hidden: false).Select(static label => label.Text));

    static bool HasRedPoint(Node node) => node.Find("RedPoint")!.Active;

    /// <summary>
    /// Raises the change event as well, so that the screen hears of the new amount. The reward test
    /// sets amounts without it on purpose.
    /// </summary>
    static void Set(int resourceId, int amount) => Player.SetResourceAmount(resourceId, amount, dispathEvent: true);

    /// <summary>
    /// Opens the shelf of a point. The build button is tapped only from Normal mode, so a test can
    /// go straight from one point to the next while the shelf is open. The waits on both sides let
    /// the view settle before the point is aimed at and before the cards are read.
    /// </summary>
    static void Select(int pointId)
    {
        if (Mode == BuildUIMode.Normal)
            Tap("BuildButton/ButtonBg");
        PlaySeconds(1.5f);
        HomeMap.TapPoint(pointId);
        PlaySeconds(1.5f);
    }

    /// <summary>
    /// Cards are counted from one: Choose(2) picks the second entry of Cards, which for the gate is
    /// building 31003102.
    /// </summary>
    static void Choose(int card)
    {
        Tap($"SelectGroup/Card{card}");
        PlaySeconds(0.4f);
    }

    /// <param name="text">A text or its key.</param>
    static void AssertNotice(string text)
    {
        // The notice opens some frames after the tap, so it is awaited first. Tapping its button
        // at the end clears the screen for the caller's next tap.
        PlayUntil(static () => Windows.GetOpenWindow<NoticeController>() is not null);
        text = LocalizationManager.Instance.GetLocalizedString(text);
        Assert.Equal(text, Windows.GetOpenWindow<NoticeController>()!.Data!.DescString);
        Tap("ButtonObject/RetryButton");
    }

    /// <summary>
    /// Taps each way out twice: on a new game, where a notice must refuse it, and after the diner
    /// is built, where its window must open. A null window marks a way that stays shut even then
    /// and is only tried in the first round.
    /// </summary>
    [Fact]
    public void Each_way_out_says_not_yet_until_its_building_stands()
    {
        Shoot("main-new");
        (string Button, string Refusal, string? Window)[] ways =
        [
            ("MenuButton/ButtonBg", "Mend the gate to unlock this.", CommonSetController.Path),
            ("NextLevelButton/NextLevelButton", "Open the diner to unlock this.", CookingLevelStartUIController.Path),
            ("SpinButton/ButtonBg", "Open the diner to unlock this.", UISpinController.Path),
            ("StoreButton", "Build the hillside steps to unlock this.", null),
            ("DiamondNum/BgImage/AddButton", "Build the hillside steps to unlock this.", null),
            ("LifeNum/BgImage/AddButton", "&key.UI_energy_full_and_no_need_buy_text", BuyEnergyController.Path),
        ];
        // Only three buttons carry a lock picture; the menu and the two add buttons refuse without
        // one. Locked sorts the names, so this list has to be in alphabetical order.
        Assert.Equal(["NextLevelButton", "SpinButton", "StoreButton"], Locked());
        foreach (var (button, refusal, _) in ways)
        {
            PlaySeconds(0.5f);
            Tap(Main.Node.FindDeep(node => node.PathText().EndsWith(button))!);
            AssertNotice(refusal);
        }

        HomeMap.BuildUpTo(Diner);
        // Energy was refused for being full and not for a missing building, so some must be gone
        // before its window can open.
        Set(RESOURCE_ENERGY_ID, 2);
        PlaySeconds(0.1f);
        Assert.Equal(["StoreButton"], Locked());
        foreach (var (button, _, window) in ways.Where(static way => way.Window is not null))
        {
            Tap(button);
            PlayUntil(() => Windows.IsWindowOpened<UIWindow>(window!));
            Windows.CloseWindow(window!, destroy: true);
        }

        // Names a lock by the nearest part of its path that ends in "Button", as the picture may
        // sit deeper inside the button.
        static IEnumerable<string> Locked() => Main.Node.GetAllInTree<Image>(hidden: false)
            .Where(static image => image.Node.Name == "Lock")
            .Select(static image => image.Node.PathText().Split('/').Last(static part => part.EndsWith("Button"))).Order();
    }

    [Fact]
    public void A_building_is_chosen_and_bought_once_however_often_the_tick_is_tapped()
    {
        Player.HomeExp = 12; // the gate brings exactly the 18 that the home level lacks
        Tap("BuildButton/ButtonBg");
        Shoot("main-points");
        Select(Gate);
        // The first card is chosen by itself when a point without a building is opened.
        Assert.Equal([true, false, false], Cards.Select(static card => card.IsSelected));
        Choose(2);
        Assert.Equal("Sunflower gate | 200", Bubble);
        Shoot("main-choice");
        // A tap on the point that is already open must not drop the choice: the previewed look 2
        // has to be standing there still.
        HomeMap.TapPoint(Gate);
        PlaySeconds(1.2f);
        Assert.True(HomeMap.Map.FindBuilding(Gate * 10 + 2)!.SceneObject!.Active);

        // More taps than the touch blocker takes.
        var tick = Aim.At(Confirm)!.Value;
        // Four frames between the taps let each one be handled by itself, so a second purchase
        // would have its chance to start.
        for (var i = 0; i < 5; i++)
        {
            Pointer.Tap(tick);
            Play(4);
        }
        SavePicture("main-paying");
        PlayUntil(static () => Main.UIHomeLevel == 2);
        // The level has risen but its gift has not landed yet: the counter still reads 50 and gets
        // to 55 only after the "x5" has arrived.
        Assert.Equal("50", Counter("DiamondNum"));
        PlaySeconds(0.8f);
        Assert.Equal(["2", "Home level up!", "x5", "x200"],
            Main.Node.FindDeep("HomeLevel")!.GetAllInTree<Label>(hidden: false).Select(static label => label.Text));
        Shoot("main-level-up");
        PlayUntil(static () => !HomeMap.Map.IsBuilding);
        // The 12 points from the start and the gate's 18 make 30. The bar must show the share
        // worked out from that total, not merely the new level number.
        Assert.Equal(("2", ChooseProgressData.ShareOfHomeLevel(2, Player.HomeExp)), Crown());
        Shoot("main-built");

        Assert.Equal((BuildUIMode.Normal, 31003102), (Mode, HomeMap.Point(Gate).CurrentBuilding!.Id));
        // A second payment would leave the coins 200 lower, since the bubble gave 200 as the
        // price.
        Assert.Equal(("1,500", "55"), (Counter("HomeCoinNum"), Counter("DiamondNum")));

        Select(Gate);
        // Opened again, the shelf starts on the building that stands, not on the first card, and
        // the bubble no longer gives a price.
        Assert.Equal([false, true, false], Cards.Select(static card => card.IsSelected));
        Assert.Equal([false, true, false], Cards.Select(static card => card.Part("Owned").Active));
        Assert.Equal("Sunflower gate", Bubble);

        static (string Level, float Bar) Crown()
        {
            var bar = Main.Node.FindDeep("HomeLevelSchedule")!;
            return (bar.FindDeep("LevelNumText")!.Get<Label>()!.Text, bar.Get<Slider>()!.Value);
        }
    }

    /// <summary>
    /// Follows the two ways into the shelf and out again. Through the build button, Cancel goes
    /// back to the view of the points; through a long press, it goes straight back to Normal.
    /// </summary>
    [Fact]
    public void The_shelf_follows_the_selected_point_and_cancel_leads_back_the_way_it_came()
    {
        HomeMap.BuildUpTo(Fountain);
        Set(RESOURCE_BUILDING_COIN_ID, 12450);
        Select(Fountain);
        Assert.Equal("Stone fountain", Bubble);
        Choose(2);
        Shoot("main-shelf");

        Select(MailBox);
        // Checks the point of each card, because cards left over from the fountain would otherwise
        // go unnoticed.
        Assert.All(Cards, static card => Assert.Equal((MailBox, false), (card.BuildingPoint!.Id, HasRedPoint(card.Node))));
        Choose(4);
        Assert.Equal("Owl mailbox | 0/4", Bubble);
        Shoot("main-fragments");
        Tap(Cancel);
        PlaySeconds(0.5f);
        Assert.Equal(BuildUIMode.ShowBuildPoint, Mode);
        // With the shelf closed the tick must be out of reach of a tap, not just out of use.
        Assert.Null(Aim.At(Confirm));
        Tap("ReturnlButton");
        PlaySeconds(0.5f);

        var place = HomeMap.AimAt(Fountain);
        // Down and Up are pushed apart to hold the finger on the fountain. It is lifted only once
        // the mode has changed, so the hold itself must open the shelf, not the release.
        Pointer.Push(new(InputKind.Down, Position: place));
        PlaySeconds(0.5f);
        SavePicture("main-long-press");
        PlayUntil(static () => Mode == BuildUIMode.Decoration);
        Pointer.Push(new(InputKind.Up, Position: place));
        PlaySeconds(1.5f);
        Tap(Cancel);
        Assert.Equal(BuildUIMode.Normal, Mode);
    }

    /// <summary>
    /// Tries purchases that lack coins, friendship or fragments, and follows the button of each
    /// notice to the wheel, the friend tree or the store. The friend tree is tried while still
    /// locked and again after Unlock, as only then may its button leave the shelf.
    /// </summary>
    [Fact]
    public void What_is_too_dear_leads_to_where_more_comes_from()
    {
        HomeMap.BuildUpTo(Fountain);
        Select(Fountain);
        Choose(4);
        Tap(Confirm);
        Tap("UIWorldBuildShortNotice/TopGroup/CloseButton");
        // The notice was closed by its cross before; a second tap on the tick must bring it up
        // again.
        Tap(Confirm);
        Tap("ShortFriendshipToStealNotice/TargetButton");
        PlaySeconds(1);
        Assert.Equal(BuildUIMode.Decoration, Mode); // the tree sleeps, and the other choices stay
        GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Normal);
        FriendTreeModule.Instance.Unlock();
        PlaySeconds(1);
        // Each row names the point, the card, the page of the notice and whether its button ends
        // at the wheel. The friendship row must not end there, yet has to leave the shelf as the
        // others do.
        foreach (var (point, card, page, leadsToWheel) in ((int, int, string, bool)[])
            [(Fountain, 3, "ShortCoinToSpinNotice", true), (Fountain, 4, "ShortFriendshipToStealNotice", false),
             (MailBox, 4, "ShortFragmentToSpinNotice", true)])
        {
            Select(point);
            Choose(card);
            Tap(Confirm);
            Shoot("main-" + page);
            Tap(page + "/TargetButton");
            PlaySeconds(1.5f);
            Assert.Equal((BuildUIMode.Normal, leadsToWheel), (Mode, Windows.IsWindowOpened<UIWindow>(UISpinController.Path)));
            // Also runs for the friendship row, where the wheel never opened, so closing a window
            // that is not there has to be harmless.
            Windows.CloseWindow(UISpinController.Path, destroy: true);
            PlaySeconds(1);
            Assert.False(Windows.IsExistWindowExceptMainUI());
        }

        HomeMap.BuildUpTo(GreatLantern);
        Select(GreatLantern);
        Choose(4);
        Assert.Equal("Great cat | 0/35", Bubble);
        Tap(Confirm);
        Shoot("main-ShortFragmentToStoreNotice");
        Tap("ShortFragmentToStoreNotice/TargetButton");
        PlayUntil(static () => Windows.GetOpenWindow<StoreUIController>() is not null);
        // None of the refused purchases may have taken coins.
        Assert.Equal(1500, Player.BuildCoin);

        Windows.GetOpenWindow<StoreUIController>()!.Close();
        PlaySeconds(1);

        // On some days the store has pieces of a look: this deal holds those of the Star dome.
        const int Deal = 21, Look = 31070205;
        // Put in before the notice is opened, so that the notice can find the deal and offer its
        // store button.
        StoreUIModel.Daily.DailySaleData.Add(new StorageDailySale { Id = Deal });
        Windows.OpenWindow<UIWorldBuildShortNoticeController>()!.SetData(
            UIWorldBuildShortNoticeController.NoticeType.Fragment, hasClose: true, null, null, HomeMap.Map.FindBuilding(Look));
        Shoot("main-pieces-in-the-store");
        Tap("UIWorldBuildShortNotice/StoreButton");
        Assert.NotNull(Windows.GetOpenWindow<StoreUIController>());
        Windows.GetOpenWindow<StoreUIController>()!.Close();
        PlaySeconds(1);

        // The golden apple tree's piece comes with the lanterns, and the wheel has none now.
        Windows.OpenWindow<UIWorldBuildShortNoticeController>()!.SetData(
            UIWorldBuildShortNoticeController.NoticeType.Fragment, hasClose: true, null, null, HomeMap.Map.FindBuilding(13000401));
        Shoot("main-pieces-later");
        Tap("ShortFragmentToSpinNotice/TargetButton");
        PlaySeconds(1);
        // The button still closes the notice, but neither the wheel nor the store may open.
        Assert.False(Windows.IsExistWindowExceptMainUI());
    }

    /// <summary>
    /// Loses the first purchase request, then tries again with a burst of taps. The building must
    /// come all the same, with no notice or waiting window left over.
    /// </summary>
    [Fact]
    public void A_purchase_with_apples_can_be_tried_again_when_the_server_did_not_answer()
    {
        HomeMap.BuildUpTo(Fountain);
        GameNetConnection.Instance.RequestDebug(DebugType.AddFriendToken, 70);
        Select(Fountain);
        Choose(4);
        // The fault is picked by the name of the request, so only the spending of friend tokens is
        // lost and other traffic goes on.
        Server.Fault = static request => request == nameof(CUseFriendToken) ? WireFault.RequestLost : WireFault.None;
        Tap(Confirm);
        AssertNotice("&key.UI_no_internet_tips");

        Server.Fault = static _ => WireFault.None;
        // The tick can be hit again only when nothing lies over it, so its place is taken after
        // this wait.
        PlayUntil(static () => Aim.At(Confirm) is not null);
        var tick = Aim.At(Confirm)!.Value;
        // No frame is played between these taps, so all five arrive before the game can react to
        // the first.
        for (var i = 0; i < 5; i++)
            Pointer.Tap(tick);
        PlayUntil(static () => Mode == BuildUIMode.Normal && !HomeMap.Map.IsBuilding);
        Assert.False(Windows.IsExistWindowExceptMainUI());
        Assert.Equal((31005304, "10"), (HomeMap.Point(Fountain).CurrentBuilding!.Id, Counter("FriendshipNum")));
        Assert.Null(Windows.GetOpenWindow<UIWaitingController>());
    }

    [Fact]
    public void An_events_building_waits_on_the_shelf_until_its_pictures_are_fetched()
    {
        // Found by its traits and not by a fixed id: the first building of an event that is paid
        // for with fragments.
        var building = HomeMap.Map.Buildings.Values.First(static building =>
            building.IsActivityBuilding && ConstDefine.IsFragment(building.Config.OpenResource));
        var point = building.BuildingPoint;
        HomeMap.BuildUpTo(Diner);
        // Has to come before the task is looked up, as the test then steers the download through
        // that task's Status.
        point.Area.SetAreaActivityResourceWaitDownload();
        var download = HomeMap.Map.FindAreaGroupTask(point.Area.Id)!;
        Assert.False(HasRedPoint(Main.Node.Find("MainGroup/BuildButton")!));
        // Exactly the price, so that only the missing pictures stand in the way of the purchase.
        Set(building.Config.OpenResource, building.Config.Price);

        // As a task's "Go" does it.
        GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Decoration, defaultShowBuildingId: building.Id);
        EventDispatcher.Instance.DispatchEvent(new SelectBuildingPointEvent(point.Id, true));
        PlaySeconds(2);
        SavePicture("main-download");
        Assert.Equal((BuildUIMode.Decoration, "Downloading | 0.0%"), (Mode, Bubble));
        Assert.Same(building, Cards.Single(static card => card.IsSelected).Building);
        Assert.True(HasRedPoint(Cards.Single(static card => card.IsSelected).Node));

        Tap(Confirm);
        AssertNotice("&key.UI_activity_building_download_txt");
        download.Status = AssetManager.GroupTaskStatus.Downloading;
        PlaySeconds(1);
        Assert.Equal(BuildUIMode.Decoration, Mode);
        // The end of the download leaves the shelf without buying: the building stays locked, and
        // the red point on the build button now tells that it can be paid for.
        download.Status = AssetManager.GroupTaskStatus.Finished;
        Play(2);
        Assert.Equal((BuildUIMode.Normal, false), (Mode, building.IsUnlock));
        Assert.True(HasRedPoint(Main.Node.Find("MainGroup/BuildButton")!));
    }

    [Fact]
    public void The_tiles_keep_clear_of_a_notch_on_whichever_side_it_is()
    {
        PlaySeconds(1);
        var usual = Sides();
        DeviceHelper.HasNotch = true;
        ComeBack();
        Template.Create("UI/UIActivityRestaurant/UIActivityRestaurantButton", Main.Node.Find("LeftGroup/ActivityGroup"));
        PlaySeconds(1);
        var left = Sides();
        SavePicture("main-notch-left");
        TorvikNativeBridge.Orientation = TorvikNativeBridge.LandscapeRight;
        Shoot("main-notch-right");
        // Compares three things at once. With the notch moved to the right, the left tiles go back
        // by 100 units; a notch on the left leaves the right tile where it usually is; a notch on
        // the right pushes that tile in by 50.
        Assert.Equal((left.Left - 100, usual.Right, usual.Right - 50), (Sides().Left, left.Right, Sides().Right));

        static (int Left, int Right) Sides() => (X("LeftGroup/ActivityGroup"), X("RightGroup/StoreButton"));
        // Rounded to whole units, so that the places can be compared exactly.
        static int X(string path) => (int)MathF.Round(Place(Main.Node.Find(path)!).X * Screen.UnitsPerWorld);
    }

    [Fact]
    public void A_reward_shows_in_its_counter_when_it_lands_and_calls_back_once()
    {
        // Resources with a null counter have none to check here; for them only the callback
        // counts.
        foreach (var (id, counter) in ((int, string?)[])
            [(RESOURCE_GEM_ID, "DiamondNum"), (RESOURCE_BUILDING_COIN_ID, "HomeCoinNum"), (RESOURCE_FRIEND_COIN_ID, "FriendshipNum"),
             (RESOURCE_SPIN_ENERGY_ID, null), (RESOURCE_CANDY_ID, null), (RESOURCE_INSTANT_COOK_ID, null), (21100001, null)])
        {
            var calls = 0;
            // Set without the event, so the counter keeps its old text until the flying reward
            // lands. Half a second in it must not read 7 yet; two seconds later it must.
            Player.SetResourceAmount(id, 7, dispathEvent: false);
            Main.AotoPlayFlyAddRewardAnimation(id, 7, default, () => calls++);
            PlaySeconds(0.5f);
            Assert.True(counter is null || Counter(counter) != "7");
            PlaySeconds(2);
            Assert.True(counter is null || Counter(counter) == "7");
            Assert.Equal(1, calls);
        }
    }
}
