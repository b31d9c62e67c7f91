/*
 * Plays the kitchen by touching places by name and letting time pass, then reads pans, plates,
 * seats and the level's result. Begin enters a level, and Desk and the lookups below work on that
 * level, so it has to come first in a test. Time moves only while a test plays frames, which makes
 * the difference between Touch and TapOn important: the first plays none, the second a tenth of a
 * second. Levels are chosen for their rules, such as those in which nothing may burn or be thrown
 * away.
 */
using System.Numerics;
using Dwellory.Tools;

namespace Game.Tests.Cooking;

/// <summary>Cooking as the player's fingers do it.</summary>
public sealed class BenchTests : KitchenGame
{
    /// <summary>
    /// These are parts and the juice. The dishes made of them appear as plain numbers: 1201 is a
    /// pancake alone, 1202 has chocolate, 1204 chocolate and strawberry.
    /// </summary>
    const int PancakeBatter = 1101, Pancake = 1102, Chocolate = 1111, Strawberry = 1112, Waffle = 1122, Honey = 1131, Juice = 1301;

    /// <summary>
    /// Set by Begin, or directly in the test of the utensils; Desk and the lookups can't be used
    /// before.
    /// </summary>
    LevelCollection level = null!;

    DeskController Desk => level.DeskCtr;

    void Begin(int number) => level = Enter(number);

    /// <summary>Taps a place of the kitchen, by the name that the tables give it.</summary>
    void TapOn(string place, int times = 1)
    {
        for (; times > 0; times--)
        {
            Touch(place);
            // Short enough for two taps to count as a quick pair, which throws food away. It also
            // lets the first tap take effect before the second.
            PlaySeconds(0.1f);
        }
    }

    void Touch(string place) => Tap(Desk.ResponseAreas.Find(area => area.Name == place)!);

    CookComponent Machine(string name) => Desk.CookComponents.Find(machine => machine.Node.Name == name)!;
    /// <summary>
    /// Plates are counted from 1 as in the names of their places, so Plate(1) is the first of the
    /// list.
    /// </summary>
    PlateComponent Plate(int number) => Desk.PlateComponents[number - 1];
    bool IsWaitingFor(int food) => level.CustomerMgr.GetMatchOrderByFoodId(food) is not null;

    [Fact]
    public void Three_customers_get_their_pancakes_and_their_juice()
    {
        Begin(1);
        TapOn("Batter", times: 3); // there are two pans
        Assert.True(Machine("Pan1").IsWork() && Machine("Pan2").IsWork());
        // The pan is still at work, so the tap must not bring anything onto a plate.
        TapOn("Pan1");
        Assert.Equal(0, Plate(1).CurrentFoodId);
        PlaySeconds(5);
        TapOn("Pan1");
        TapOn("Pan2");
        Assert.True(Machine("Pan1").IsIdle());
        // One tap tops one plate: the first becomes 1202 and the second stays 1201.
        TapOn("Chocolate");
        Assert.Equal((1202, 1201), (Plate(1).CurrentFoodId, Plate(2).CurrentFoodId));

        // The first customer wants it plain.
        PlayUntil(() => IsWaitingFor(1201));
        // Nobody has ordered the chocolate one yet, so it stays on its plate, while the plain one
        // leaves at once.
        TapOn("Plate1");
        Assert.Equal(1202, Plate(1).CurrentFoodId);
        TapOn("Plate2");
        Assert.Equal(0, Plate(2).CurrentFoodId);
        // The plate is empty as soon as the dish takes off, but the dish flies on for up to half a
        // second.
        Assert.True(Desk.IfHasFoodFlying());
        PlaySeconds(0.5f);
        Assert.False(Desk.IfHasFoodFlying());
        Assert.Equal(1, level.LevelResult.CurrentScore);

        PlayUntil(() => IsWaitingFor(1202));
        TapOn("Plate1");
        PlayUntil(() => IsWaitingFor(Juice));
        // Juice goes straight from the tap to the customer, without a plate. It is the last order
        // and ends the level.
        TapOn("JuiceTap");
        PlayUntil(IsOpen<UICookingCompleteRewardController>);
        Assert.True(level.LevelResult.IsSuccess);
    }

    [Fact]
    public void Whatever_is_tapped_moves_and_sounds_in_the_same_frame()
    {
        Begin(9);
        // Batter for the pan, an empty pan, one at work, an empty plate, a topping without a dish, a full glass for nobody.
        foreach (var name in (string[])["Batter", "Pan2", "Pan1", "Plate1", "Chocolate", "JuiceTap"])
        {
            var things = Desk.Node.FindDeep(node => node.Name == name)!.FindPulsing();
            // The sound played here serves as a mark. If the one played after the touch is
            // numbered just one higher, nothing sounded in between and the thing is silent.
            var (sizes, lastSound) = (things.ConvertAll(static thing => thing.Scale), AudioManager.PlaySound("sfx_button_s"));
            Touch(name);
            Play(1);
            Assert.False(sizes.SequenceEqual(things.ConvertAll(static thing => thing.Scale)), $"{name} stands still.");
            Assert.True(AudioManager.PlaySound("sfx_button_s") > lastSound + 1, $"{name} is silent.");
            // Lets the movement end, so that the next sizes are read at rest.
            PlaySeconds(0.5f);
        }
    }

    [Fact]
    public void Forgotten_food_burns_and_two_quick_taps_throw_it_away()
    {
        Begin(2);
        TapOn("Batter");
        var pan = Machine("Pan1");
        PlayUntil(() => pan.PhaseIndex == 1);
        // Finished food lasts longer than 5.5 seconds and is burnt after 6.5.
        PlaySeconds(5.5f);
        Assert.False(pan.IsOverCooked);
        PlaySeconds(1);
        Assert.True(pan.IsOverCooked);

        // These two taps are more than half a second apart and don't count as a pair. The third
        // follows the second after a tenth of a second, and that pair empties the pan.
        TapOn("Pan1");
        PlaySeconds(0.5f);
        TapOn("Pan1");
        Assert.True(pan.IsOverCooked);
        TapOn("Pan1");
        Assert.True(pan.IsIdle());
        Assert.Equal(1u, GameBIManager.Instance.LevelInfo.FoodThrow);

        // A retry forgets it all.
        TapOn("Batter", times: 2);
        Plate(1).AddChildFood(Pancake, onlyPrecheck: false, null);
        PlayUntil(() => Desk.GetEmptySeatCount() < GameCommonConst.C_SeatCount);
        Desk.ResetByGame();
        Assert.Equal((0, GameCommonConst.C_SeatCount), (Plate(1).CurrentFoodId, Desk.GetEmptySeatCount()));
        Assert.All(Desk.CookComponents.FindAll(machine => machine.IsProcessRawMachine()), machine => Assert.True(machine.IsIdle()));
    }

    [Fact]
    public void Where_nothing_may_burn_the_first_burnt_food_ends_the_level_and_a_second_chance_begins_with_fresh_food()
    {
        Begin(13);
        Player.SetResourceAmount((int)BoostTypeEnum.E_Resurgence, 1, false);
        TapOn("Batter");
        // Puts the second pan about two seconds behind, so that its food is done but not burnt
        // when the first one fails the level.
        PlaySeconds(2);
        TapOn("Batter");
        PlayUntil(() => Machine("Pan1").IsOverCooked);
        Assert.Equal(GameFailedTypeEnum.E_Burnt, level.LevelResult.TriggeredFailedType);
        PlayUntil(IsOpen<UICookingMoreguestController>);
        PlaySeconds(0.5f);
        Click("ButtonOK");
        Assert.Equal((true, false, 0), (Machine("Pan1").IsIdle(), level.SceneFsmGame.IsPause, Player.GetResourceAmount((int)BoostTypeEnum.E_Resurgence)));
        Assert.Equal(1, Machine("Pan2").PhaseIndex); // what is good stays
        // Without a fresh start the second pan would burn within these four seconds, as it was
        // only about two behind the first.
        PlaySeconds(4);
        Assert.Equal((GameFailedTypeEnum.E_None, false), (level.LevelResult.TriggeredFailedType, Machine("Pan2").IsOverCooked));
    }

    /// <summary>
    /// Both levels let the food burn, but in the second one throwing it away fails the level. So
    /// the hand must not show there, and the same two taps end in E_Drop.
    /// </summary>
    [Theory]
    [InlineData(17, true)]
    [InlineData(18, false)]
    public void A_hand_asks_for_burnt_food_to_be_thrown_away_unless_that_loses_the_level(int number, bool asks)
    {
        Begin(number);
        TapOn("Batter");
        PlayUntil(() => Machine("Pan1").IsOverCooked);
        Assert.Equal(asks, Machine("Pan1").Node.FindDeep(static node => node is { Name: "Twice", ActiveInTree: true }) is not null);
        TapOn("Pan1", times: 2);
        Assert.Equal(asks ? GameFailedTypeEnum.E_None : GameFailedTypeEnum.E_Drop, level.LevelResult.TriggeredFailedType);
    }

    /// <summary>A dish is always one of the table's, and parts that lead to none are refused.</summary>
    [Fact]
    public void What_a_plate_takes()
    {
        Begin(18);
        (int[] Parts, int Dish)[] cases =
        [
            ([Chocolate], 0),
            ([PancakeBatter], 0),
            ([Pancake, Chocolate, Strawberry], 1204),
            ([Pancake, Strawberry, Chocolate], 1204),
            ([Pancake, Chocolate, Chocolate, Honey], 1202),
            ([Waffle, Honey, Strawberry], 1212),
            ([Pancake, Waffle], 1201),
        ];
        foreach (var (parts, dish) in cases)
        {
            foreach (var part in parts)
                Assert.Equal(Plate(1).AddChildFood(part, onlyPrecheck: true, null), Plate(1).AddChildFood(part, onlyPrecheck: false, null));
            Assert.Equal(dish, Plate(1).CurrentFoodId);
            Plate(1).Reset();
        }

        // In this level nothing may be thrown away.
        Plate(1).AddChildFood(Waffle, onlyPrecheck: false, null);
        TapOn("Plate1", times: 2);
        Assert.Equal(0, Plate(1).CurrentFoodId);
        Assert.Equal(GameFailedTypeEnum.E_Drop, level.LevelResult.TriggeredFailedType);
    }

    [Fact]
    public void A_dish_is_worth_its_parts()
    {
        Begin(24);
        int Price(int food, bool expected = false) => FoodHelper.Instance.GetFoodPrice(level, food, expected);
        Assert.Equal((22, 20, 8), (Price(1204), Price(1212), Price(Juice)));
        // The second level raises chocolate from 6 to 10, so the dish goes from 22 to 26.
        level.FoodLevels[Chocolate] = 2;
        Assert.Equal(10 + 10 + 6, Price(1204));
        // As upgraded as a player can be by now. Only the first food of an upgrade item has such a level, and a price by it.
        Assert.Equal((16 + 10 + 8, 18, 0), (Price(1204, expected: true), Price(1213, expected: true), Price(Juice, expected: true)));
        // The weights follow the order of the parts: the second counts twice, and the third, which
        // has none, counts once, 10 + 20 + 6 = 36.
        level.MapConfigSet.GetFormulaConfigById(1204)!.PriceWeights = [1, 2];
        Assert.Equal(10 + 2 * 10 + 6, Price(1204));
        // The juice now belongs to a level after the one being played, and food that isn't
        // unlocked has no price.
        level.MapConfigSet.GetFoodConfigByFoodId(Juice)!.UnlockLevel = LevelIds.Of(1, 25);
        Assert.Equal(0, Price(Juice));
    }

    [Fact]
    public void Boosts_keep_food_from_burning_cook_at_once_and_serve()
    {
        Begin(24);
        TapOn("Batter");
        PlayUntil(() => Machine("Pan1").IsOverCooked);
        TapOn("WaffleBatter");
        var iron = Machine("WaffleIron1");
        PlaySeconds(2);
        // Switching on the boost in the middle must neither finish the waffle nor start it again,
        // so the progress is compared right before and after.
        var done = iron.GetWorkProgress();
        level.LevelResult.UseSuperCookBoost = true;
        Desk.SwitchToSuperCookHalfway();
        Assert.Equal(done, iron.GetWorkProgress());
        // Far longer than food lasts otherwise; the waffle is done and must not burn.
        PlaySeconds(20);
        Assert.True(iron is { PhaseIndex: 1, IsOverCooked: false });
        Assert.True(Machine("Pan1").IsOverCooked); // the super cook came too late
        TapOn("Pan1", times: 2);

        level.LevelResult.UseInstantBoost = true;
        Touch("Batter");
        Play(7); // the tap's own frame and six more
        Assert.True(Machine("Pan1").IsWork());
        Play(1);
        Assert.Equal(1, Machine("Pan1").PhaseIndex);

        var wish = PlayUntilWish();
        // Puts the wished dish on the plate directly, without cooking it.
        Plate(1).RecoverDropFood(wish);
        Plate(1).TryAutoServe();
        Assert.Equal(wish, Plate(1).CurrentFoodId); // nothing serves itself without its boost
        level.LevelResult.UseAutoServeBoost = true;
        Play(11);
        Assert.Equal(0, Plate(1).CurrentFoodId);
    }

    [Fact]
    public void What_still_flies_when_the_time_is_up_counts()
    {
        Begin(22); // of dishes
        Plate(1).RecoverDropFood(PlayUntilWish());
        level.SceneFsmGame.SceneTotalElapseTime = level.CopyConfig.TimeOut - 0.1f;
        // Touch and not TapOn, whose tenth of a second would use up all the time that is left. The
        // dish is in the air when the level runs out.
        Touch("Plate1");
        // Stands for an end that hasn't come, as a score is never below 0. The listener reads the
        // score at the moment of the end, so points added later wouldn't count.
        var servedAtTheEnd = -1;
        GameEventDispatcher.Instance.AddListener(GameEventConst.C_GameEnd, () => { servedAtTheEnd = level.LevelResult.CurrentScore; });
        PlayUntil(() => servedAtTheEnd >= 0);
        Assert.Equal(1, servedAtTheEnd);
    }

    /// <summary>Waits for a customer who wants something from a plate.</summary>
    int PlayUntilWish()
    {
        var dishes = level.MapConfigSet.FoodConfigs.FindAll(food => food.Ingredients.Count > 0);
        PlayUntil(() => dishes.Exists(dish => IsWaitingFor(dish.Id)));
        return dishes.Find(dish => IsWaitingFor(dish.Id))!.Id;
    }

    [Fact]
    public void Customers_find_their_seats()
    {
        Begin(1);
        Desk.ResetByGame();
        List<string> taken = [];
        // Asking for a seat also takes it, so the loop ends after four seats with null.
        while (Desk.GetEmptySeat() is { } seat)
            taken.Add(seat.Name);
        Assert.Equal(["Seat1", "Seat2", "Seat3", "Seat4"], taken.Order());
        Assert.Equal("Seat4", taken[^1]); // only when there is no other

        Desk.ResetSeatByName("Seat2");
        // With the place fixed, the freed seat no longer counts as empty, yet GetEmptySeat hands
        // it out, and once only.
        Desk.SetFixedCustomerPositionIndex(2);
        Assert.Equal(0, Desk.GetEmptySeatCount());
        Assert.Equal("Seat2", Desk.GetEmptySeat()!.Name);
        Assert.Null(Desk.GetEmptySeat());
    }

    /// <summary>A shared utensil goes to each machine at work, stands still with the level, and rests when nothing cooks.</summary>
    [Theory]
    [InlineData(2, "OilBottle", "Grill1", "Grill2", "Grill3")]
    [InlineData(3, "Ladle", "NoodlePot1", "NoodlePot2")]
    [InlineData(3, "Teapot", "TeaGate")]
    [InlineData(4, "Bellows", "Oven1", "Oven2")]
    public void A_utensil_visits_all_machines_at_work(int map, string name, params string[] machines)
    {
        level = LevelRun.Enter(LevelIds.Of(map, 20));
        var utensil = Desk.AnimComponents.Find(utensil => utensil.Node.Name == name)!;
        Assert.Equal($"Level{Machine(machines[0]).Level}", utensil.Node.Part("Normal").Children.Single(static look => look.Active).Name);
        var clips = utensil.Node.GetAllInTree<Animator>().First(static clips => clips.Node.ActiveInTree);
        var rest = Place(utensil.Node);
        // A machine that doesn't start on its current food by itself is started by a click.
        foreach (var machine in machines.Select(Machine))
            if (!machine.StartProcessRawFoodWork(machine.CurrentFoodConfig.Id, onlyPrecheck: false))
                machine.OnBtnClick(doScale: false);
        PlaySeconds(0.5f);
        Assert.DoesNotContain("idle", clips.Current);
        AssertPauses();
        PlayUntil(() => clips.Current!.EndsWith("work") && IsHeard());
        AssertPauses();

        HashSet<string> visits = [];
        // The condition also gathers the visits, as it is asked again while the frames pass. It
        // ends when none of the utensil's machines is at work.
        PlayUntil(() =>
        {
            visits.UnionWith(machines.Where(machine => Vector2.Distance(Place(utensil.Node), Place(Machine(machine).Node)) < 0.01f));
            return utensil.Cooks.TrueForAll(static machine => !machine.IsWork());
        });
        // A static utensil works from where it stands and visits nobody. The others must have been
        // at all their machines, whose names are given in sorted order to match Order().
        Assert.Equal(utensil is StaticAnimComponent ? [] : machines, visits.Order());
        PlaySeconds(1);
        Assert.Equal(rest, Place(utensil.Node));
        Assert.Contains("idle", clips.Current);

        // Compares clip, position in it, place and silence before and after half a second of
        // pause, then resumes, so that the caller finds the level running.
        void AssertPauses()
        {
            level.SceneFsmGame.Pause();
            var (clip, at, place) = (clips.Current, clips.Position, Place(utensil.Node));
            PlaySeconds(0.5f);
            Assert.Equal((clip, at, place, false), (clips.Current, clips.Position, Place(utensil.Node), IsHeard()));
            level.SceneFsmGame.Resume();
        }

        // A machine may name several work sounds, separated by commas; one of them playing is
        // enough.
        bool IsHeard() => Machine(machines[0]).CookRegionConfig.AudioWork.Split(',').Any(static sound =>
            TorvikSDK.Audio.AudioManager.Instance.GetSoundAudio(AudioManager.LoadAudio(Quenlo.AudioType.SOUND, sound)!) is not null);
    }
}
