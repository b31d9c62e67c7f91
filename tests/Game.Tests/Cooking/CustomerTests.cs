/*
 * Plays cooking levels frame by frame and checks a guest's way from the door to the seat, through
 * waiting, serving and paying, and out again. A typical test enters a level, lets WaitForGuest run
 * the game until an order is visible, forces patience, state or claimed dishes, and plays on
 * before it asserts. An index in FreezedOrderFoodIndexList marks a dish as taken care of, and
 * matching, payment, sweets and the leaving walk depend on it. Patience is set as a step with
 * SetCustomerPatience or as seconds already waited with ResetPatience, and read as CurrentProcess,
 * the share that is left, where 1 is full.
 */
namespace Game.Tests.Cooking;

public sealed class CustomerTests : KitchenGame
{
    const int Pancake = 1201, Juice = 1301;

    /// <summary>
    /// Runs the game until the guest with this index has been born, is waiting and shows its order.
    /// The later Find can ask for the index alone because the wait has just established the rest.
    /// </summary>
    static Customer WaitForGuest(LevelCollection level, int number)
    {
        PlayUntil(() => level.CustomerMgr.CustomerBornList.Exists(guest => guest.CustomerIndex == number && guest.State == CustomerStateEnum.E_WaitFinishing && guest.OrderController.IsShow()));
        return level.CustomerMgr.CustomerBornList.Find(guest => guest.CustomerIndex == number)!;
    }

    /// <summary>
    /// Dismisses a guest in the middle of its walk out, then lets a new Avatar of the same name
    /// walk to the same seat. The arrival callback must still fire, so nothing of the broken-off
    /// walk may swallow it.
    /// </summary>
    [Fact]
    public void A_figure_that_was_sent_home_on_its_way_out_arrives_as_the_next_try_s_guest()
    {
        var level = Enter(1);
        var leaving = WaitForGuest(level, 0);
        leaving.State = CustomerStateEnum.E_ReadyWalkOut;
        PlayUntil(() => leaving.IsWalking);
        leaving.Dismiss();

        var (doors, hasArrived) = (level.DeskCtr.Entrances, false);
        var next = new Avatar(leaving.SeatNode!, doors[0], doors[1], leaving.Avatar!.AvatarName, 300, "");
        next.WalkInWithEmotion(EmotionConst.C_Normal, () => hasArrived = true);
        // The walk in is also halted for five seconds, so the callback has to survive a pause as
        // well as the earlier dismissal.
        next.Stop();
        PlaySeconds(5);
        next.Resume();
        PlaySeconds(5);
        Assert.True(hasArrived);
    }

    /// <summary>
    /// Phases begin at the guest indices in PromptLocation, here 5 and 20. The base gap of 10 is
    /// multiplied by the phase's factor, 10 * 0.5 = 5, but the first guests of a phase come in a
    /// rush: guest 5 after 0, guest 6 after 0.2 and guest 8 after 0.6 seconds, until guest 9 has
    /// the full 5. Guest 20 starts a third phase for which the lists hold no value of their own, so
    /// the last ones, 25 and 0.5, go on.
    /// </summary>
    [Fact]
    public void A_level_has_phases_that_begin_with_a_rush()
    {
        var level = Enter(1);
        (level.CopyConfig.PromptLocation, level.CopyConfig.PatientTime, level.CopyConfig.CustomerGapTime) = ([5, 20], [30, 25], [1, 0.5f]);
        foreach (var (guest, patience, gap) in ((int, float, float)[])
                 [(0, 30, 10), (4, 30, 10), (5, 25, 0), (6, 25, 0.2f), (8, 25, 0.6f), (9, 25, 5), (19, 25, 5), (20, 25, 0), (24, 25, 5)])
        {
            var info = new TimelineCustomerInfo { Time = 10, Foods = [Pancake] };
            // The constructor also writes the adjusted gap back into info.Time, so the guest must
            // be built before the next assertion, and every case needs a fresh info.
            Assert.Equal(patience, new Customer(guest, level, info).MaxPatientTime);
            Assert.Equal(gap, info.Time, 0.001f);
        }

        // With no patience times at all the level's default patience applies, whatever the guest's
        // index.
        level.CopyConfig.PatientTime = [];
        Assert.Equal(level.CopyConfig.OverlappedDefaultPatience, new Customer(7, level, new()).MaxPatientTime);
    }

    [Fact]
    public void Who_has_the_least_patience_is_served_first_and_nobody_twice()
    {
        var level = Enter(1);
        // Makes the guests order two pancakes, so both are candidates for the same food and differ
        // only in patience. It is set before any guest is awaited.
        GameStaticMemberManager.Instance.DebugFoodId = $"{Pancake},{Pancake}";
        level.CustomerMgr.ForceProduceCustomer(2);
        var (first, impatient) = (WaitForGuest(level, 0), WaitForGuest(level, 2));
        first.SetCustomerPatience(2);
        impatient.SetCustomerPatience(1);
        Assert.Equal((impatient, 0), Match());
        // A claimed dish is skipped: the match moves on to the same guest's second pancake, and
        // only when both are claimed to the more patient guest.
        impatient.OrderController.FreezedOrderFoodIndexList.Add(0);
        Assert.Equal((impatient, 1), Match());
        impatient.OrderController.FreezedOrderFoodIndexList.Add(1);
        Assert.Equal((first, 0), Match());
        Assert.Null(level.CustomerMgr.GetMatchOrderByFoodId(Juice));

        var patience = impatient.CurrentProcess;
        // Leaves the second pancake open again, so that the serving below completes only half of
        // the order and the guest has to go on waiting.
        impatient.OrderController.FreezedOrderFoodIndexList.Remove(1);
        impatient.ProvideFood(Pancake, 0);
        Assert.True(impatient.IsWaiting && impatient.CurrentProcess > patience); // half of the order calms

        (Customer, int) Match() => level.CustomerMgr.GetMatchOrderByFoodId(Pancake) is { } match ? (match.Item1, match.Item2) : throw new InvalidOperationException();
    }

    /// <summary>
    /// The tip is a fifth of the price times the patience left, rounded up. With a price of 10 and
    /// half the patience, 0.2 * 10 * 0.5 = 1, so the guest is worth 11.
    /// </summary>
    [Fact]
    public void A_customer_pays_for_what_came_and_tips_for_the_patience_that_was_left()
    {
        var level = Enter(2);
        var guest = WaitForGuest(level, 0);
        var price = FoodHelper.Instance.GetFoodPrice(level, guest.TimelineInfo.Foods[0]);
        guest.SetCustomerPatience(2);
        guest.OrderController.FreezedOrderFoodIndexList.Add(0);
        // No frame is played from here to the payment, so CurrentProcess is the same in the
        // expected sum and in the game's own.
        var worth = price + (int)MathF.Ceiling(0.2f * price * guest.CurrentProcess);

        level.LevelResult.OnOrderFinish(guest);
        Assert.Equal(worth, level.LevelResult.CurrentScore);
        level.LevelResult.UseDoubleCoinBoost = true;
        level.LevelResult.OnOrderFinish(guest);
        // The score adds up: one plain payment and one doubled payment make three times the worth,
        // for example 11 + 22 = 33.
        Assert.Equal(worth * 3, level.LevelResult.CurrentScore);
    }

    [Fact]
    public void Who_is_served_in_the_last_moment_has_not_left_hungry()
    {
        var level = Enter(12); // nobody may
        var guest = WaitForGuest(level, 0);
        // Leaves a tenth of a second of patience, less than the half second played below. Only the
        // claimed dishes keep the guest from giving up in that time.
        guest.ResetPatience(guest.MaxPatientTime - 0.1f);
        guest.OrderController.FreezedOrderFoodIndexList.AddRange(Enumerable.Range(0, guest.TimelineInfo.Foods.Count));
        PlaySeconds(0.5f); // the last food flies
        guest.ProvideFood(guest.TimelineInfo.Foods[0], 0);
        PlayUntil(() => guest.IsWalking);
        Assert.Equal((GameFailedTypeEnum.E_None, 1), (level.LevelResult.TriggeredFailedType, level.LevelResult.ServeCustomerCount));
    }

    /// <summary>
    /// The expected gain is exactly one pancake's price. The second pancake never came, and with no
    /// patience left there is no tip.
    /// </summary>
    [Fact]
    public void Who_gives_up_pays_for_the_half_that_came()
    {
        var level = Enter(2);
        GameStaticMemberManager.Instance.DebugFoodId = $"{Pancake},{Pancake}";
        var guest = WaitForGuest(level, 0);
        guest.OrderController.FreezedOrderFoodIndexList.Add(0);
        guest.ProvideFood(Pancake, 0);
        var before = level.LevelResult.CurrentScore;
        guest.SetCustomerPatience(1);
        // The comparison relies on the order of the enum, in which the states of leaving come
        // after E_WaitFinishing.
        PlayUntil(() => guest.State > CustomerStateEnum.E_WaitFinishing);
        Assert.Equal(before + FoodHelper.Instance.GetFoodPrice(level, Pancake), level.LevelResult.CurrentScore);
    }

    /// <summary>
    /// Pairs a level with its kind of goal, serves one whole order and checks that the flying
    /// picture, the pass type and the counter on screen agree.
    /// </summary>
    [Theory]
    [InlineData(1, GamePassTypeEnum.E_Dish)]
    [InlineData(2, GamePassTypeEnum.E_Coin)]
    [InlineData(7, GamePassTypeEnum.E_Happy)]
    [InlineData(8, GamePassTypeEnum.E_ComboCoin)]
    public void What_a_customer_brings_flies_to_the_goal_and_is_counted_there(int number, GamePassTypeEnum goal)
    {
        var level = Enter(number);
        var guest = WaitForGuest(level, 0);
        foreach (var (index, food) in guest.TimelineInfo.Foods.Index())
        {
            guest.OrderController.FreezedOrderFoodIndexList.Add(index);
            guest.ProvideFood(food, index);
        }
        // Serving through ProvideFood does not go through the combo here, so a level that counts
        // combo coins needs the step made by hand.
        if (goal == GamePassTypeEnum.E_ComboCoin)
            level.ComboMgr.AddCombo(guest);
        // Flying effects are short-lived, so they are collected after every single frame. The set
        // folds repeats together, and the assertion then demands that the goal's sign was the only
        // picture that flew.
        HashSet<Sprite?> flown = [];
        for (var frame = 0; frame < 4 * 60; frame++)
        {
            Play(1);
            flown.UnionWith(Stage.Root.GetAllInTree<FlyTransformEffect>(hidden: false).Select(static thing => thing.Node.Get<Image>()!.Sprite));
        }
        Assert.Equal([LevelSigns.GoalOf(level)], flown);
        var score = level.LevelResult.CurrentScore;
        Assert.Equal((goal, true), (level.LevelResult.G_PassType, score > 0));
        Assert.Equal($"{score}/{level.LevelResult.NeedScore}", TextOf<UICookingMainController>("TopGameUI/TopMainGroup/Slider/NumberText"));
    }

    /// <summary>
    /// A serving extends the chain if it comes within the time of the step it would reach. After
    /// the first serving there are 2 seconds and after the second 3, so waits of 0, 1.5 and 2.5 pay
    /// 1 + 2 + 3 = 6, while 0 and 2.5 pay 1 + 1 = 2.
    /// </summary>
    [Fact]
    public void Each_quick_serving_pays_more_until_one_is_late_or_the_last_step_is_reached()
    {
        var level = Enter(2);
        var guest = WaitForGuest(level, 0);
        foreach (var step in level.ComboConfigs)
            (step.Score, step.Time) = (step.Id, step.Id); // coins and seconds
        // After the last step the chain begins anew. With five steps, the first five servings pay
        // 15, the sixth pays 1 and the seventh, 1.5 seconds later, pays 2: 15 + 3 = 18.
        var last = level.ComboConfigs.Count;
        // Seconds before each serving, and what the servings pay together.
        foreach (var (waits, coins) in ((float[], int)[])
                 [([0, 1.5f, 2.5f], 6), ([0, 2.5f], 2), ([0, 1.5f, 3.5f], 4), ([.. Enumerable.Repeat(0, last + 1), 1.5f], last * (last + 1) / 2 + 3)])
        {
            var before = level.LevelResult.CurrentScore;
            foreach (var seconds in waits)
            {
                PlaySeconds(seconds);
                level.ComboMgr.AddCombo(guest);
            }
            Assert.Equal(coins, level.LevelResult.CurrentScore - before);
            // Ends the chain, or the next case would go on from the step this one reached.
            level.ComboMgr.ResetByGame();
        }
    }

    [Fact]
    public void A_candy_flies_to_the_least_patient()
    {
        var level = Enter(15);
        // Otherwise the game could spend a candy by itself and change the patience that is being
        // compared.
        level.CustomerMgr.useSmallFoodAutomatically = false;
        Customer[] guests = [WaitForGuest(level, 0), WaitForGuest(level, 1)];
        guests[0].SetCustomerPatience(1);
        guests[1].SetCustomerPatience(2);
        Play(1);

        Assert.True(level.CustomerMgr.TryUseSmallFood());

        Assert.Equal([true, false], guests.Select(static guest => guest.IsSmallFoodNow));
    }

    [Fact]
    public void Sweets_are_for_those_who_still_wait()
    {
        var level = Enter(15);
        var guest = WaitForGuest(level, 0);
        level.CustomerMgr.useSmallFoodAutomatically = false;
        Assert.False(level.CustomerMgr.TryUseSmallFood()); // patient as on the first second
        Assert.Equal("GreenBar", Bar());
        guest.SetCustomerPatience(2);
        Assert.Equal("YellowBar", Bar());
        guest.SetCustomerPatience(1);
        Play(1);
        Assert.Equal("RedBar", Bar());
        guest.OrderController.FreezedOrderFoodIndexList.AddRange(Enumerable.Range(0, guest.TimelineInfo.Foods.Count));
        // Once all dishes are claimed there is nothing left to wait for, so both sweets are
        // refused. The second is tried only because the first returns false.
        Assert.False(level.CustomerMgr.TryUseSmallFood() || level.CustomerMgr.UseBigFood());

        guest.OrderController.FreezedOrderFoodIndexList.Clear();
        // Without a candy the tap must do nothing. With one, the candy is spent at once and
        // IsSmallFoodNow holds although it has yet to arrive.
        foreach (var candies in (int[])[0, 1])
        {
            guest.ResetPatience(guest.MaxPatientTime - 0.5f); // less than a candy needs to arrive
            Player.SetResourceAmount(ConstDefine.RESOURCE_CANDY_ID, candies, false);
            Tap(level.GameUICtr.SmallFoodTS);
            Play(1);
            Assert.Equal((candies > 0, 0), (guest.IsSmallFoodNow, Player.GetResourceAmount(ConstDefine.RESOURCE_CANDY_ID)));
        }
        PlaySeconds(1.2f);
        // The guest had half a second left and is still here after 1.2, so patience cannot run out
        // under a candy on its way. It is not quite 1 because waiting goes on after the refill.
        Assert.True(guest.CurrentProcess > 0.95f);
        Assert.True(level.CustomerMgr.UseBigFood());
        PlaySeconds(8);
        // Eight seconds later patience is still exactly full: the big food holds it there instead
        // of only refilling it.
        Assert.Equal(1, guest.CurrentProcess);

        // Single throws unless exactly one bar is active, so this also checks that the colours
        // exclude each other.
        string Bar() => guest.OrderController.Part("ProgressBar").Children.Single(static part => part.Active && part.Name.EndsWith("Bar")).Name;
    }

    /// <summary>
    /// The walk depends on both mood and service: being served turns the worst mood from angry to
    /// plain, and a good mood without food is not enough for the happy walk.
    /// </summary>
    [Theory]
    [InlineData(4, true, "walk_happy")]
    [InlineData(1, true, "walk")]
    [InlineData(3, false, "walk")]
    [InlineData(1, false, "walk_angry")]
    public void Who_leaves_shows_how_it_was_and_makes_room(int mood, bool isServed, string walk)
    {
        var level = Enter(2);
        var guest = WaitForGuest(level, 0);
        guest.SetCustomerPatience(mood);
        if (isServed)
            guest.OrderController.FreezedOrderFoodIndexList.AddRange(Enumerable.Range(0, guest.TimelineInfo.Foods.Count));
        // Setting the state sends the guest off at once, without waiting for patience or food to
        // run their course.
        guest.State = CustomerStateEnum.E_ReadyWalkOut;
        PlayUntil(() => guest.IsWalking);
        Assert.Equal(walk, guest.Avatar!.CurrentActionName);
        PlayUntil(() => !level.CustomerMgr.CustomerBornList.Contains(guest));
    }

    /// <summary>In a restaurant whose guests lose their best mood at half of their patience.</summary>
    [Theory]
    [InlineData(2, true, 0.9f, 2)]
    [InlineData(2, true, 0.55f, 1)]
    [InlineData(1, true, 0.3f, 0)] // the last one
    [InlineData(0, true, 0.3f, 0)]
    [InlineData(2, false, 0.3f, 2)] // switched off
    public void A_candy_goes_by_itself_to_who_is_about_to_lose_the_best_mood(int candies, bool isOn, float patience, int left)
    {
        var level = Enter(15);
        // Kept off until candies, steps and patience are in place, or a candy could go before the
        // case is set up.
        level.CustomerMgr.useSmallFoodAutomatically = false;
        var guest = WaitForGuest(level, 0);
        Player.SetResourceAmount(ConstDefine.RESOURCE_CANDY_ID, candies, false);
        // The last step, 0.5, is where the best mood ends. A guest at 0.55 gets a candy within the
        // 2.5 seconds played, one at 0.9 does not need it yet.
        guest.CustomerTypeConfig.PatientSteps = [0.2f, 0.4f, 0.5f];
        // ResetPatience takes seconds gone, not seconds left: a share of 0.9 means that a tenth of
        // the maximum has passed.
        guest.ResetPatience((1 - patience) * guest.MaxPatientTime);
        level.CustomerMgr.useSmallFoodAutomatically = isOn;
        PlaySeconds(2.5f);
        Assert.Equal((left, left < candies), (Player.GetResourceAmount(ConstDefine.RESOURCE_CANDY_ID), guest.CurrentProcess > patience));
    }

    /// <summary>
    /// Nobody is served, so the first guest runs out of patience, which fails and pauses the level.
    /// The second chance costs one boost, clears the failure, resumes the game and refills those
    /// still waiting.
    /// </summary>
    [Fact]
    public void A_level_in_which_nobody_may_leave_is_lost_with_the_first_who_does_and_a_second_chance_calms_the_others()
    {
        var level = Enter(12);
        level.CustomerMgr.useSmallFoodAutomatically = false;
        PlayUntil(IsOpen<UICookingMoreguestController>);
        Assert.Equal(GameFailedTypeEnum.E_Leave, level.LevelResult.TriggeredFailedType);
        Assert.True(level.SceneFsmGame.IsPause);

        var hearts = GameHelper.Instance.GetBoostCount((int)BoostTypeEnum.E_Resurgence);
        GameHelper.Instance.UseBoost((int)BoostTypeEnum.E_Resurgence);
        Assert.Equal((hearts - 1, GameFailedTypeEnum.E_None, false),
            (GameHelper.Instance.GetBoostCount((int)BoostTypeEnum.E_Resurgence), level.LevelResult.TriggeredFailedType, level.SceneFsmGame.IsPause));
        Assert.All(level.CustomerMgr.CustomerBornList.FindAll(static guest => guest.State == CustomerStateEnum.E_WaitFinishing), static guest => Assert.True(guest.CurrentProcess > 0.95f));
    }

    [Fact]
    public void Who_leaves_while_a_level_loads_leaves_nothing_behind()
    {
        PlayUntilHome();
        // Goes back after different numbers of frames to break off the loading at different
        // points. The 60 frames that follow give late steps time to show up as a leftover handler
        // or desk.
        foreach (var frames in (int[])[0, 1, 2, 4, 8])
        {
            SceneFsm.mInstance.ChangeScene(SceneType.Game, new EnterGameParm { LevelID = LevelIds.Of(1, 1) });
            Play(frames);
            SceneFsm.mInstance.ChangeScene(SceneType.World);
            Play(60);
            Assert.Null(GameEventDispatcher.Instance.GetMethods(GameEventConst.C_GameEnd));
            Assert.Null(UIRoot.Instance.mRoot.GetInTree<DeskController>());
        }
    }

    [Fact]
    public void Who_walks_passes_behind_those_who_have_arrived()
    {
        var floor = Stage.Root.AddChild("Floor");
        // At speed 1 the targets are also the seconds of the walk, so after two seconds only the
        // first guest has arrived. It must then be the last child, in front of the others. ToList
        // makes the guests start walking now and not when the list is first read.
        var guests = new[] { 1, 9, 9 }.Select(seconds =>
        {
            var guest = floor.AddChild("Guest").Add<CharacterAnimationController>();
            guest.WalkTo(targetX: seconds, speed: 1, null);
            return guest.Node;
        }).ToList();
        PlaySeconds(2);
        Assert.Equal(guests[0], floor.Children[^1]);
    }

    [Fact]
    public void All_nine_come_before_one_comes_again_and_somebody_comes_even_if_nobody_may()
    {
        Enter(1);
        // Names drawn earlier, for instance by the level just entered, would otherwise count as
        // used and spoil the nine distinct draws.
        AvatarConfig.ResetRandomNames();
        Assert.Equal(9, Enumerable.Range(0, 9).Select(static _ => AvatarConfig.RandomGetName(null)).Distinct().Count());
        // The argument lists names to avoid. With one name left it must be that one; with none
        // left, any name is still better than nobody.
        Assert.Equal("worker", AvatarConfig.RandomGetName([.. AvatarConfig.Names.Where(static name => name != "worker")]));
        Assert.Contains(AvatarConfig.RandomGetName(AvatarConfig.Names), AvatarConfig.Names);
    }
}
