/*
 * Plays a new player's first run in several tempers: patient, hasty, spending, quitting and
 * clicking at random. PlayOn follows the guides until a condition holds and calls the test back at
 * the steps it meets, which gather in Seen. The runs aim at a finished guide, a built point or the
 * first level won.
 */
using Dwellory.Tools;
using Game.Tests.Ui;

namespace Game.Tests.Story;

public sealed class FirstRunTests : Newcomer
{
    const int Gate = 3100310, YardFloor = 3100510;

    static bool HasWonFirstLevel() => Player.GetMaxPassedLevelId(1) >= LevelIds.First && Scene == SceneType.World;

    /// <summary>Leaves a picture of each step in artifacts/windows.</summary>
    [Fact]
    public void The_hand_leads_from_the_gate_over_both_wheels_and_the_first_level_to_the_tasks()
    {
        using var flickers = new Flickers();
        PlayOn(static () => GameMain.App.WorldGuideMgr.IsFinishedGuide(1005401), calm: 3, meets: id =>
        {
            // At this one step the player idles for 300 seconds and then picks the third card, so
            // a long pause must not break the guide.
            PlaySeconds(id == 1000103 ? 300 : 1.4f);
            if (id == 1000103)
                Tap("SelectGroup/Card3");
            if (id < 10_000_000)
                Shoot($"Road{Seen.Count:00}_{id}");
        });

        flickers.AssertNone();
        Assert.Equal(31003103, HomeMap.Point(Gate).CurrentBuilding!.Id);
        // Ids from 10,000,000 up are thinned to those ending in 01, while the smaller ones are
        // compared in full and in order.
        Assert.Equal(
            [
                1000101, 1000102, 1000103, 1000201, 10000301, 10010301, 1005201, 1005202, 10000501, 10000701, 10000601,
                10110301, 1015001, 1010101, 1015002, 10100401, 10100801, 1010301, 1010702, 102, 103, 104, 105, 106, 107, 111,
                10100501, 1005001, 1010501, 1005002, 1005003, 10010101, 1005301, 1005302, 1005303, 10000801, 1005401,
            ],
            Seen.Where(static id => id < 10_000_000 || id % 100 == 1));
        // The seven-day bonus has come before the last guide, not over it.
        PlaySeconds(4);
        Assert.NotNull(Aim.At("UITask/BGUI/TopGroup/CloseButton"));
    }

    [Fact]
    public void A_player_who_never_waits_gets_as_far()
    {
        PlayOn(static () => HomeMap.Point(YardFloor).HasBuilding, calm: 0.2f);
        Assert.Contains(111, Seen);
    }

    /// <summary>Nothing but the guided wheels pays before the diner stands.</summary>
    [Fact]
    public void A_player_who_buys_every_look_on_the_way_gets_to_cook_too()
    {
        // The condition also acts: at each check it leaves a clear build view, then buys what can
        // be afforded.
        PlayOn(() =>
        {
            if (UIRoot.Instance.IsHomeClear && OtherLook is not null && Aim.At("ReturnlButton") is not null)
            {
                Tap("ReturnlButton");
                PlaySeconds(2);
            }
            while (UIRoot.Instance.IsHomeQuiet && OtherLook is { } look)
                Buy(look);
            return HasWonFirstLevel();
        }, calm: 3);
    }

    /// <summary>
    /// A look that is still locked, stands at a point already built, costs building coins and is
    /// within the player's means, or null if there is none.
    /// </summary>
    static DecorationBuilding? OtherLook => HomeMap.Map.Buildings.Values.FirstOrDefault(static look =>
        look is { IsUnlock: false, BuildingPoint.HasBuilding: true, Config.OpenResource: ConstDefine.RESOURCE_BUILDING_COIN_ID }
        && look.Config.Price <= Player.BuildCoin);

    /// <summary>
    /// Holds the pointer on the building for two seconds to open its cards, then picks the card by
    /// the id's last digit: 31003103 gives Card3.
    /// </summary>
    static void Buy(DecorationBuilding look)
    {
        var at = HomeMap.AimAt(look.BuildingPoint.Id);
        Pointer.Push(new InputEvent(InputKind.Down, Position: at));
        PlaySeconds(2);
        Pointer.Push(new InputEvent(InputKind.Up, Position: at));
        PlaySeconds(1);
        Tap($"Card{look.Id % 10}");
        Tap("DetermineButton/ButtonBg");
        PlayUntil(() => look.IsUnlock);
        PlaySeconds(4);
    }

    [Fact]
    public void A_player_who_quits_at_every_step_is_led_on_after_each_start()
    {
        PlayOn(HasWonFirstLevel, calm: 3, meets: id =>
        {
            // Restarts at small ids and at those ending in 01, and passes over the rest.
            if (id > 10_000_000 && id % 100 != 1)
                return;
            PlaySeconds(1.2f);
            Restart();
            PlayUntilHome();
        });
        Assert.Superset(new HashSet<int> { 1000103, 1000201, 1005202, 1015002, 1010702, 111 }, Seen.ToHashSet());
    }

    [Fact]
    public void A_player_who_clicks_everything_and_presses_escape_gets_through()
    {
        // The fixed seed makes a failing run repeatable.
        var random = new Random(1);
        PlayOn(HasWonFirstLevel, calm: 1, meets: _ =>
        {
            // At most 12 random taps at a step, with Escape about once in 20, so that PlayOn gets
            // its turn again.
            for (var i = 0; i < 12 && Tutorial.IsBusy; i++)
            {
                if (random.Next(20) == 0)
                    Press(Key.Escape);
                Pointer.Tap(new(random.Next(1280), random.Next(720)));
                Play(random.Next(1, 12));
            }
        });
        Assert.True(GameHelper.Instance.GetGameGuideState(1));
    }
}
