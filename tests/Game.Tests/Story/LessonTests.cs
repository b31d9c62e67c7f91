/*
 * Plays the lessons of the cooking levels in a running game and checks which steps come up, what
 * the chef's card hides, and how the level goes on or ends afterwards. A test enters a level and
 * calls Follow, often in a loop until Lessons.IsRunning is false. Follow lets Pupil act on each
 * step, collects new step ids in the shared list steps and asserts that Covered() finds nothing.
 * Some tests put group 99 and step 9901 into the config tables and start them with InitNewGuide.
 * LessonTriggerTests plays nothing: it asks LessonTriggers.Find about one group and one event.
 */
using System.Numerics;
using Dwellory.Tools;
using Game.Tests.Cooking;
using static Dwellory.GGEventTypeEnum;

namespace Game.Tests.Story;

public sealed class LessonTests : KitchenGame
{
    const float Chin = 165; // above a guest's feet

    /// <summary>
    /// Ids of the steps met so far, each once, in the order of their first showing. xUnit makes a
    /// new instance for each case, so the list starts empty.
    /// </summary>
    readonly List<int> steps = [];

    public LessonTests() => Tutorial.IsSkipped = false;

    static GameGuideManager Lessons => GameGuideManager.Instance;

    /// <summary>Does what the hand asks after some seconds each, and leaves a picture of each step.</summary>
    void Follow(float dawdle)
    {
        // The action can run again for a step that is already known. The check of steps lets the
        // waiting, the picture and the test of the card happen once per id.
        Pupil.Follow(() =>
        {
            var id = Lessons.GuideStepExecutor!.StepInfo.StepId;
            if (steps.Contains(id))
                return;
            steps.Add(id);
            // The wait comes before the picture and the check, so with a dawdle of 60 the card is
            // judged after a minute on screen. With 0 it is judged as soon as the step is met, and
            // no picture is saved.
            PlaySeconds(dawdle);
            if (dawdle > 0)
                SavePicture($"Lesson{id}");
            Assert.Equal("", Covered());
        });
        // Lets the game react to the last tap before a caller reads IsRunning again.
        Play(3);
    }

    /// <summary>What the chef's card lies over and shouldn't.</summary>
    static string Covered()
    {
        // An empty string means that nothing is covered, so a hidden card passes.
        if (!Lessons.Kit.Bubble(isChef: true).IsShow)
            return "";
        var (level, card) = (Lessons.LevelCollection!, Lessons.Kit.Bubble(isChef: true).Node);
        // Bubble and portrait are measured apart, so that the free space beside them within the
        // card doesn't count as covering.
        var bubble = OnScreen(card.Part("Body/Bubble"));
        var portrait = OnScreen(card.Part("Body/Frame"));
        List<(string Name, Area Area)> things =
        [
            .. level.CustomerMgr.CustomerBornList.Where(static guest => guest.IsWaiting).SelectMany(Parts),
            .. ((string[])["GameModeGroup", "Slider", "GameLimitGroup", "Combo"]).Select(
                name => (name, OnScreen(level.GameUICtr.Node.Part("TopGameUI/TopMainGroup/" + name)))),
        ];
        // The slightest overlap with either part of the card is enough to name a thing here,
        // unlike the places on the worktop below.
        var hidden = things.Where(thing => thing.Area.Shared(bubble) + thing.Area.Shared(portrait) > 0).Select(static thing => thing.Name);
        // Of what stands on the worktop no more than the rim.
        var places = level.DeskCtr.OpenPlaces.Where(place =>
            OnScreen(place) is var area && area.Shared(bubble) > 0.25f * area.Width * area.Height).Select(static place => place.Name);
        var target = Lessons.Kit.ScreenPoint;
        // Clamping gives the point of the bubble that is nearest to the target, or the target
        // itself if it lies inside, where the distance is 0. With a target radius of 80 the limit
        // is 60: a bubble 59 away is reported, one 60 away is not.
        var nearest = Vector2.Clamp(target, new(bubble.X, bubble.Y), new(bubble.Right, bubble.Top));
        var ring = Vector2.Distance(target, nearest) < 0.75f * Lessons.Kit.Mask.targetRadius ? ["what it points at"] : (string[])[];
        return string.Join(", ", hidden.Concat(places).Concat(ring));

        // Two areas for a guest. The face has no node that is measured, so it is reckoned from the
        // feet: 65 to either side, and from 165 to 315 above them.
        IEnumerable<(string, Area)> Parts(Customer guest)
        {
            var feet = level.DeskCtr.NPCsNode.LocalToScreen(guest.Avatar!.GetPosition(local: true).AsVector2());
            yield return (guest.Avatar.AvatarName + "'s face", new Area(feet.X - 65, feet.Y + Chin, 130, 150));
            yield return (guest.Avatar.AvatarName + "'s order", OnScreen(guest.OrderController.Node.Part("Bubble")));
        }

        // Converts two opposite corners instead of a position and a size, so that the scale of the
        // node's parents is in the result.
        static Area OnScreen(Node node)
        {
            var area = node.WithRect().Area;
            return Area.Between(node.LocalToScreen(new(area.X, area.Y)), node.LocalToScreen(new(area.Right, area.Top)));
        }
    }

    /// <summary>
    /// Each row has the level, the seconds of dawdling at each step, the step ids expected in
    /// order, and the dishes served by the end of the lesson. Levels 1 and 8 run at both speeds and
    /// must give the same steps and dishes.
    /// </summary>
    [Theory]
    [InlineData(1, 0, "102 103 104 105 106 107 111", 3)]
    [InlineData(1, 60, "102 103 104 105 106 107 111", 3)]
    [InlineData(6, 90, "201", 0)]
    [InlineData(7, 1, "601", 0)]
    [InlineData(8, 0, "711 713 714 701", 3)]
    [InlineData(8, 50, "711 713 714 701", 3)]
    [InlineData(10, 50, "1105", 0)]
    [InlineData(12, 50, "1301", 0)]
    [InlineData(13, 1, "1401", 0)]
    [InlineData(15, 50, "1207", 0)]
    [InlineData(18, 1, "1501", 0)]
    public void A_lesson_leads_the_hasty_and_the_dawdler_through_and_lets_the_level_go_on(int number, float dawdle, string shown, int dishes)
    {
        // With no candy and no big cake in stock, a guest can be treated only with what the lesson
        // hands out, which isTreated relies on below.
        Player.SetResourceAmount(ConstDefine.RESOURCE_CANDY_ID, 0, false);
        Player.SetResourceAmount(ConstDefine.RESOURCE_BIGCAKE_ID, 0, false);
        var level = Enter(number);
        // With the smallest double as servedAt, the time since the last dish is far above a second
        // until one is served, so no frame counts as dark before that.
        var (served, servedAt, darkFrames, isTreated) = (0, double.MinValue, 0, false);
        Lessons.Listen<GuideGameEvent>(evt => (served, servedAt) = evt.GuideEventType == ProvideFood ? (served + 1, Time.Now) : (served, servedAt));
        GameRun.FrameEnded += WatchHappyGuest;
        // Read now because the number is needed after the lesson, when its stored state is
        // checked.
        var group = Lessons.CurrentGuideId;
        // Follow runs as the loop's last part, so the limit of 600 seconds is checked before each
        // round and a lesson that hangs fails instead of playing forever.
        for (var start = Time.RealNow; Lessons.IsRunning; Follow(dawdle))
            Assert.True(Time.RealNow - start < 600);

        Assert.Equal(shown, string.Join(' ', steps));
        // The handler goes before the level plays on, so only frames of the lesson are counted.
        GameRun.FrameEnded -= WatchHappyGuest;
        Assert.Equal((dishes, 0), (served, darkFrames));
        Assert.Equal(number is 10 or 15, isTreated); // the lesson gives the sweet that it asks for
        Assert.True(GameHelper.Instance.GetGameGuideState(group));
        // Whatever the lesson held must be let go: the mask, the level's pause, the queue of
        // guests and, in the next line, the clicks on the desk.
        Assert.False(Lessons.HasMask || level.SceneFsmGame.IsPause || level.CustomerMgr.PauseQueue);
        Assert.True(level.DeskCtr.AllowClickDesk);
        // Patience is looked at after three seconds of play, when no guest may still have it
        // paused.
        PlaySeconds(3);
        Assert.DoesNotContain(level.CustomerMgr.CustomerBornList, static customer => customer.PausePatienceNow);
        // Level 1 asks for nothing beyond its lesson, so it has to be stored as passed while the
        // test only plays on.
        if (number == 1)
            PlayUntil(static () => Player.GetMaxPassedLevelId(1) == LevelIds.First);

        // Runs after each frame. A frame is dark if the mask is up more than 0.1 and less than 1
        // second after the last dish: for a dish at 10.0 a mask at 10.5 counts, one at 11.0
        // doesn't. isTreated stays true once a guest has had a treat.
        void WatchHappyGuest()
        {
            darkFrames += Lessons.HasMask && Time.Now - servedAt is > 0.1 and < 1 ? 1 : 0;
            isTreated |= level.CustomerMgr.CustomerBornList.Exists(static guest => guest.IsSmallFoodNow || guest.IsBigFoodNow);
        }
    }

    [Theory]
    [InlineData(10, BoostTypeEnum.E_SmallFood, 0)]
    [InlineData(10, BoostTypeEnum.E_SmallFood, 2)]
    [InlineData(15, BoostTypeEnum.E_BigFood, 0)]
    public void Who_has_none_of_what_a_lesson_is_about_gets_one_to_use(int number, BoostTypeEnum boost, int owned)
    {
        Player.SetResourceAmount((int)boost, owned, dispathEvent: false);
        Enter(number);
        var most = 0;
        for (var start = Time.RealNow; Lessons.IsRunning; Play(3))
        {
            Assert.True(Time.RealNow - start < 600);
            // Reads the stock at each step, because a gift is used up again by the end and the
            // last amount alone wouldn't show it.
            Pupil.Follow(() => most = Math.Max(most, Player.GetResourceAmount((int)boost)));
        }
        var asked = Math.Max(1, owned);
        // An empty stock is raised to one and a filled one stays as it is; then one piece is used.
        // Owning 0 gives a peak of 1 and leaves 0, owning 2 gives a peak of 2 and leaves 1.
        Assert.Equal((asked, asked - 1), (most, Player.GetResourceAmount((int)boost)));
    }

    [Theory]
    [InlineData(6, false)]
    [InlineData(8, true)] // combos are the goal there
    public void Only_the_lesson_about_combos_is_heard_again(int number, bool again)
    {
        for (var visit = 0; visit < 2; visit++)
        {
            Enter(number);
            // The first visit must bring the lesson in both levels. The loop below finishes it, so
            // the second visit shows whether a lesson already heard comes back.
            Assert.Equal(visit == 0 || again, Lessons.IsRunning);
            for (var start = Time.RealNow; Lessons.IsRunning; Follow(0))
                Assert.True(Time.RealNow - start < 600);
        }
    }

    [Theory]
    [InlineData(2, 1, "1601")]
    [InlineData(2, 15, "1701")]
    [InlineData(3, 1, "1801")]
    [InlineData(3, 6, "1901")]
    [InlineData(4, 1, "2001 2002")]
    [InlineData(5, 1, "2101")]
    public void A_later_kitchen_tells_what_it_does_differently(int map, int number, string shown)
    {
        var level = LevelRun.Enter(LevelIds.Of(map, number));
        for (var start = Time.RealNow; Lessons.IsRunning; Follow(1))
            Assert.True(Time.RealNow - start < 60);

        Assert.Equal(shown, string.Join(' ', steps));
        // Waits instead of asserting, since the level may take a moment to go on after the last
        // step.
        PlayUntil(() => !level.SceneFsmGame.IsPause && level.DeskCtr.AllowClickDesk);
    }

    /// <summary>In a busy level with all machines, whatever the longest card talks about.</summary>
    [Theory]
    [InlineData(1, 40)]
    [InlineData(2, 40)]
    [InlineData(3, 40)]
    [InlineData(4, 50)]
    [InlineData(5, 26)]
    public void A_card_covers_no_face_no_order_and_nothing_that_is_needed(int map, int number)
    {
        var level = LevelRun.Enter(LevelIds.Of(map, number));
        // Waits until each seat has a waiting guest, so that the card has all faces and orders to
        // avoid.
        PlayUntil(() => level.CustomerMgr.CustomerBornList.Count(static guest => guest.IsWaiting) == GameCommonConst.C_SeatCount);
        // The longest text in the language in use makes the largest bubble, so shorter texts are
        // covered by the same check.
        var longest = Config.Tables.GameGuides.GuideSteps.MaxBy(static step => LocalizationManager.Instance.GetLocalizedString(step.DialogKey).Length)!;
        Config.Tables.GameGuides.GuideGroups.Add(new GGGroup { Id = 99 });
        var step = new GGStep
        {
            StepId = 9901, GroupId = 99, FinishType = (int)TouchAny, DialogKey = longest.DialogKey, HasMask = true, HasArrow = true, HoleRadius = 80,
        };
        // The table holds this very object. The loop below only changes its target, and the next
        // InitNewGuide reads the new values.
        Config.Tables.GameGuides.GuideSteps.Add(step);
        // Tries the ids 11 to 50 and keeps those that are a place in this kitchen with an area to
        // respond. A guest, the combo and the game icon are added as further targets.
        List<(int Type, int Value)> targets =
        [
            .. Enumerable.Range(11, 40).Where(id => level.DeskCtr.GetAreaById(id) is { } place && level.DeskCtr.GetResponseArea(place) is not null)
                .Select(static id => ((int)GGHoleBindTypeEnum.FixedArea, id)),
            ((int)GGHoleBindTypeEnum.Customer, 0), ((int)GGHoleBindTypeEnum.GameCombo, 0), ((int)GGHoleBindTypeEnum.GameIcon, 0),
        ];
        // Keeps the test from passing on an almost empty list: with the three fixed targets, at
        // least eight places must be left.
        Assert.True(targets.Count > 10);
        // Faults are gathered and asserted at the end, so that one run names all bad targets and
        // leaves a picture of each.
        List<string> faults = [];
        foreach (var (type, value) in targets)
        {
            (step.HoleBindType, step.HoleBindValue) = (type, value);
            Lessons.InitNewGuide(99);
            Play(3);
            if (Covered() is not "" and var covered)
            {
                faults.Add($"{type} {value}: {covered}");
                SavePicture($"Covered{map}_{type}_{value}");
            }
            // Ends the lesson by hand, since nobody taps here and the next target needs a fresh
            // start.
            Lessons.OnGuideEnded();
        }
        Assert.True(faults is [], string.Join('\n', faults));
    }

    [Fact]
    public void Burnt_and_thrown_food_are_explained_once()
    {
        var desk = Enter(2).DeskCtr;
        // The food is left alone until the lesson about it comes. Once that has been followed, the
        // pan in area 21 must be free again.
        desk.AddAndShowRawFood(1101);
        PlayUntil(static () => Lessons.IsRunning);
        Follow(1);
        Assert.True(desk.GetAreaById(21)!.IsIdle());

        desk.AddChildFoodToPlate(1102, null);
        var plate = (PlateComponent)desk.GetAreaById(31)!;
        plate.OnDoubleClick(false);
        Play(2);
        // The double click hasn't emptied the plate: the food is still there when its lesson is
        // followed.
        Assert.Equal(1201, plate.CurrentFoodId);
        Follow(1);
        PlayUntil(static () => !Lessons.IsRunning);
        Assert.Equal([1001, 1003, 901], steps);

        // Puts the same food back and throws it once more. As its lesson has been heard, none may
        // start.
        plate.RecoverDropFood(1201);
        plate.OnDoubleClick(false);
        Play(2);
        Assert.False(Lessons.IsRunning);
    }

    [Theory]
    [InlineData(12, 501)]
    [InlineData(13, 401)]
    [InlineData(18, 301)]
    public void A_lost_level_is_explained_and_then_ends_once(int number, int step)
    {
        var level = Enter(number);
        // Gets the level's own opening lesson out of the way. Its steps stay in the list, which is
        // why only the last one is compared below.
        Follow(0);
        level.DeskCtr.AddAndShowRawFood(1101);
        level.DeskCtr.AddChildFoodToPlate(1102, null);
        // What differs is how the level is lost: 301 throws the food off the plate, 401 just lets
        // time pass, and 501 does the same with group 10 marked as heard, so that its lesson can't
        // come first.
        if (step == 301)
            level.DeskCtr.GetAreaById(31)!.OnDoubleClick(false);
        else if (step == 501)
            GameHelper.Instance.SaveGameGuide(10, true);
        PlayUntil(static () => Lessons.IsRunning);
        Follow(20);

        Assert.Equal(step, steps[^1]);
        Assert.True(level.SceneFsmGame.IsPause);
        Assert.False(Lessons.IsRunning);
        Assert.InRange(GameStaticMemberManager.Instance.SecondChanceBoostTime, 0, 1);
    }

    [Fact]
    public void A_step_can_stop_machines_and_say_how_many_customers_come_and_where()
    {
        var level = Enter(5);
        var (desk, customers) = (level.DeskCtr, level.CustomerMgr);
        // Group 10 counts as heard, so that its lesson doesn't get in the way of the test's own
        // step.
        GameHelper.Instance.SaveGameGuide(10, true);
        Config.Tables.GameGuides.GuideGroups.Add(new GGGroup { Id = 99 });
        // The step finishes by itself, so only its action matters and Act can start the group
        // again and again.
        var step = new GGStep { StepId = 9901, GroupId = 99, FinishType = (int)Immediately };
        Config.Tables.GameGuides.GuideSteps.Add(step);

        Act(GGStepActionTypeEnum.FixCustomerPositionIndex, "3");
        desk.AddAndShowRawFood(1101);
        desk.AddAndShowRawFood(1101);
        Act(GGStepActionTypeEnum.PauseArea, "21");
        // The pair stands for the pans 21 and 22. After 6 seconds the paused one is still raw and
        // the other has cooked.
        Assert.Equal((false, true), CookedAfter(6));
        Act(GGStepActionTypeEnum.PauseAllArea);
        Assert.Equal((false, true), CookedAfter(8));
        // Pan 22 had been cooking and gets 8 more seconds, but the pause of all areas keeps it
        // from burning. It burns after ResumeAllArea.
        Assert.False(Pan(22).IsOverCooked);
        // The parameter counts seats from one, so "3" is the entry at index 2.
        Assert.Equal(desk.SeatsMap.GetAt(2).Key, Assert.Single(customers.CustomerBornList).SeatNode!.Name);
        // Resuming a single area works while all are paused: pan 21 cooks now.
        Act(GGStepActionTypeEnum.ResumeArea, "21");
        Assert.Equal((true, true), CookedAfter(6));
        Act(GGStepActionTypeEnum.ResumeAllArea);
        PlayUntil(() => Pan(22).IsOverCooked);

        Act(GGStepActionTypeEnum.FixCustomerPositionIndex, "0");
        Act(GGStepActionTypeEnum.SetCustomerCount, "2");
        PlaySeconds(12);
        Assert.Equal(2, customers.CustomerBornList.Count);

        CookComponent Pan(int area) => (CookComponent)desk.GetAreaById(area)!;

        (bool, bool) CookedAfter(float seconds)
        {
            PlaySeconds(seconds);
            return (Pan(21).PhaseIndex > 0, Pan(22).PhaseIndex > 0);
        }

        // Rewrites the one shared step and starts its group anew; the short play lets the action
        // take effect before the caller goes on.
        void Act(GGStepActionTypeEnum action, string parameter = "")
        {
            (step.ActionType, step.ActionParm1) = ((int)action, parameter);
            Lessons.InitNewGuide(99);
            Play(2);
        }
    }

    [Theory]
    [InlineData(LevelFailed, true)]
    [InlineData(PopLevelFailedUI, false)] // whoever declines more guests
    public void What_happens_during_a_lesson_is_answered_when_the_lesson_ends(GGEventTypeEnum type, bool endsLevel)
    {
        var level = Enter(6);
        var answers = 0;
        Lessons.InitNewGuide(2);
        // The event comes while a lesson is up, so its EndAction has to wait until that lesson is
        // over.
        Lessons.OnGameEvent(new GuideGameEvent(type, 3) { EndAction = () => answers++ });
        Assert.Equal(0, answers);
        Follow(0);
        Assert.Equal((1, endsLevel), (answers, level.SceneFsmGame.IsPause));
        // A second run of the same lesson shows that the kept answer was dropped after its use:
        // the count stays at 1.
        Lessons.InitNewGuide(2);
        Follow(0);
        Assert.Equal(1, answers);
    }
}

public sealed class LessonTriggerTests
{
    /// <summary>
    /// In the LevelStart rows value2 compares the level with value1: "0" wants the same, "1" a
    /// higher and "-1" a lower one, so 5 with "1" starts at 6. An empty value1 never fits. A
    /// finished lesson starts again only under Unlimit, and Ignore stops it, but a lost level gets
    /// its lesson in spite of both. FailedType 2 fits a level value of 4 and not of 1.
    /// </summary>
    [Theory]
    [InlineData(LevelStart, "5", "0", 0, 5, 0, false, GameGuideActionType.Normal, true)]
    [InlineData(LevelStart, "5", "1", 0, 5, 0, false, GameGuideActionType.Normal, false)]
    [InlineData(LevelStart, "5", "1", 0, 6, 0, false, GameGuideActionType.Normal, true)]
    [InlineData(LevelStart, "5", "-1", 0, 4, 0, false, GameGuideActionType.Normal, true)]
    [InlineData(LevelStart, "5", "-1", 0, 5, 0, false, GameGuideActionType.Normal, false)]
    [InlineData(LevelStart, "", "0", 0, 0, 0, false, GameGuideActionType.Normal, false)]
    [InlineData(LevelStart, "5", "0", 0, 5, 0, true, GameGuideActionType.Normal, false)]
    [InlineData(LevelStart, "5", "0", 0, 5, 0, true, GameGuideActionType.Unlimit, true)]
    [InlineData(LevelStart, "5", "0", 0, 5, 0, false, GameGuideActionType.Ignore, false)]
    [InlineData(LevelFailed, "2", "", 2, 2, 4, true, GameGuideActionType.Ignore, true)]
    [InlineData(LevelFailed, "2", "", 2, 2, 1, false, GameGuideActionType.Normal, false)]
    [InlineData(FoodBurn, "", "", 0, 7, 3, false, GameGuideActionType.Normal, true)]
    [InlineData(FoodBurn, "", "", 0, 7, 1, false, GameGuideActionType.Normal, false)]
    [InlineData(ProvideFood, "", "", 0, 7, 0, false, GameGuideActionType.Unlimit, false)]
    public void An_event_starts_the_lesson_that_fits(
        GGEventTypeEnum type, string value1, string value2, int failType, int param, int levelFails,
        bool finished, GameGuideActionType mode, bool starts)
    {
        var group = new GGGroup { TriggerType = (int)type, TriggerValue1 = value1, TriggerValue2 = value2, FailedType = failType };
        var level = new CopyConfig { LevelFailType = levelFails };
        var found = LessonTriggers.Find([group], new GuideGameEvent(type, param), level, mode, _ => finished);
        Assert.Equal(starts, found is not null);
    }
}
