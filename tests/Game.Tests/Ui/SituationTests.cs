/*
 * Checks for each situation that the texts written for it stay away before it holds and appear
 * once it does. The table gives a calendar day, an action that makes sure the situation does not
 * hold and one that brings it about. The test travels to that day, ends the situation, reads the
 * texts through labels, begins the situation and reads the same labels again. Two steps of play
 * lie between an action and its check, so that the game can react.
 */
using System.Text.RegularExpressions;
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Ui;

/// <summary>No text speaks of what is asleep, owned, full or done as if it weren't.</summary>
public sealed class SituationTests : HomeGame
{
    /// <summary>On which day of the calendar a situation can come about, how it ends and how it begins.</summary>
    static readonly Dictionary<Situation, (int Day, Action End, Action Begin)> ways = new()
    {
        [Situation.TreeAsleep] = (0, static () => SetTree(1), static () => SetTree(0)),
        [Situation.TreeFullyGrown] = (0, static () => { }, static () => Player.FriendTreeLevel = FriendTreeModule.Instance.MaxLevel),
        [Situation.FreeCooking] = (0, static () => { }, static () => EnergyModel.Instance.SetEnergyUnlimitedTimeDirectly(60_000)),
        [Situation.EnergyFull] = (0, static () => EnergyModel.Instance.SetEnergy(1), static () => EnergyModel.Instance.SetEnergyFull()),
        [Situation.FreeLevel] = (0, static () => GameRun.Enter(LevelIds.Of(1, 2)), static () =>
        {
            // The end action has already entered the level, so the energy is granted inside it,
            // and before the reset event, to be in force when that event is handled.
            EnergyModel.Instance.SetEnergyUnlimitedTimeDirectly(60_000);
            GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameReset, new List<BoostTypeEnum>(), new List<BoostTypeEnum>());
        }
        ),
        [Situation.NoStreak] = (8, static () =>
        {
            // After the return to day 8 the activity opens with some delay, so the amount is set
            // only once it is open. Two wins make a streak that rules the situation out; the zero
            // of the begin action brings it about.
            GameRun.PlayUntil(static () => WinStreakActivityModel.Instance.IsActivityOpened(), "The win streak's windows don't come");
            WinStreakActivityModel.Instance.SetWinLevelContinuousAmount(2);
        }, static () => WinStreakActivityModel.Instance.SetWinLevelContinuousAmount(0)),
        [Situation.PurpleComplete] = (CollectionRun.CloverChests, static () => { }, static () => CollectionRun.Give(21130022, 5)),
        [Situation.HutsEarned] = (35, static () => { }, static () => ActivityRestaurantModel.Instance.SaveCurrencyNum(1000)),
        [Situation.InStore] = (0, static () => { }, static () => StoreUIController.Open(new())),
        [Situation.PiggyStays] = (7, static () => SetPiggy(isOver: true), static () => SetPiggy(isOver: false)),
        [Situation.Connected] = (0, static () => { }, static () => StorageManager.Instance.GetStorage<StorageCommon>().FacebookId = "1"),
        [Situation.BetTooHigh] = (0, static () => { }, static () =>
        {
            // Holds energy for two spins and then bets three, so the bet is too high whatever a
            // spin costs: at a cost of 1 the player has 2 and would need 3.
            Player.SetResourceAmount(ConstDefine.RESOURCE_SPIN_ENERGY_ID, 2 * SpinModule.Instance.SpinEnergyCost, dispathEvent: true);
            SpinModule.Instance.SpinBet = 3;
        }
        ),
        [Situation.CannotSave] = (0, static () => { }, static () =>
        {
            // A full disk is noticed by writing to it. The flush makes the store try, and play
            // goes on until the store itself reports that it cannot write.
            Stage.Store = Computer.OpenFullDisk();
            Stage.Store.Flush(then: static () => { });
            PlayUntil(static () => Stage.Store.CannotWrite);
        }
        ),
    };

    /// <summary>
    /// Leaves out the first, lowest value of the enum. Each other value needs an entry in the table
    /// above, or the lookup in the test throws a KeyNotFoundException.
    /// </summary>
    public static TheoryData<Situation> All => [.. Enum.GetValues<Situation>().Skip(1)];

    static UserDataMoudule Player => UserDataMoudule.Instance;

    /// <summary>A label that names the text's key reads anew by itself.</summary>
    [Theory, MemberData(nameof(All))]
    public void A_text_gives_way_in_the_situation_that_it_excludes(Situation situation)
    {
        var (day, end, begin) = ways[situation];
        OfferRun.MakeRegular();
        // The server's answer to the tree's waking tells the tree's state.
        PlayUntil(static () => !FriendTreeModule.Instance.CacheSendUnlock);
        // Day 0 needs no journey: such a situation can be brought about on the day the test
        // starts.
        if (day > 0)
            ComeBack(TimeSpan.FromDays(day));
        end();
        Play(2);
        Assert.False(Situations.IsSo(situation));
        // A situation without texts leaves both lists empty; the text comparisons then pass, and
        // just the two IsSo checks still say something.
        var texts = Config.Locales.Others("en").Where(text => text.When == situation).ToList();
        // The labels are made once, before the situation begins, and are not touched again. That
        // the same objects show other words later proves that a label follows the situation
        // without a new key.
        var labels = texts.ConvertAll(static text => new Label { Key = text.Key });
        Assert.DoesNotContain(texts.Zip(labels), static shown => shown.First.Text == shown.Second.Text);

        begin();
        // Taken after the begin action, which may have put another store in place, and disposed at
        // the end of the test even if an assertion fails.
        using var store = Stage.Store;
        Play(2);
        Assert.True(Situations.IsSo(situation));
        Assert.All(texts.Zip(labels), static shown => Assert.Equal(Fill(shown.First.Text), shown.Second.Text));

        // Puts the shown text of another key in place of each %{key}. The match is lazy, so "%{a}
        // and %{b}" yields the keys a and b and not one long key.
        static string Fill(string text) => Regex.Replace(text, "%{(.+?)}", static name => new Label { Key = name.Groups[1].Value }.Text);
    }

    /// <summary>
    /// The event goes out with the new amount, so whatever listens for this resource hears of the
    /// change: 1 wakes the tree, 0 puts it to sleep.
    /// </summary>
    static void SetTree(int isAwake) => Player.SetResourceAmount(ConstDefine.RESOURCE_TAG_FRIENDTREE_UNLOCK, isAwake, dispathEvent: true);

    static void SetPiggy(bool isOver) => PiggyBankActivityModel.Instance.GetStorageActivityData().IsFinishAll = isOver;
}
