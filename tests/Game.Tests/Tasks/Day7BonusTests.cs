/*
 * Checks the seven-day bonus on the home map and, without a game, the wait until its next refresh.
 * A day moves on only when its reward was claimed and the refresh time has passed; the heartbeat
 * after a clock skip lets the game notice this. CurrentRewardIndex counts from 0, so index 6 is
 * the seventh day, whose reward is a building.
 */
using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Tasks;

public sealed class Day7BonusTests : HomeGame
{
    const string Take = "BottomGroup/ConfirmButton";
    const int TowerPoint = 3300610, Tower = 33006106;

    static Day7BonusModel Bonus => Day7BonusModel.Instance;
    static StorageDay7Bonus Saved => Day7BonusModel.Saved;
    static UserDataMoudule Player => UserDataMoudule.Instance;
    static bool IsShown => Windows.GetOpenWindow<DailyBonusController>() is not null;

    /// <summary>
    /// Follows one whole run, from the locked state to the first day of run 2. Diamonds are
    /// compared with the amount held before the first claim.
    /// </summary>
    [Fact]
    public void Days_come_one_by_one_after_a_claim_and_the_seventh_builds_the_tower()
    {
        Assert.False(Bonus.OpenDay7BonusWithCheck(false, true));
        var yard = HomeMap.Point(Config.Common.GlobalConfig.Day7BonusUnlockCondition);
        HomeMap.OpenUp(yard.Id);
        GameMain.App.MainTaskManager.GetStorage().FinishTaskLineNum = 1;
        Player.SetResourceAmount(ConstDefine.RESOURCE_BUILDING_COIN_ID, 5000, true);
        var diamonds = Player.Gem;

        // It opens with the first building that stands there.
        HomeMap.Map.Build(yard, yard.BuildingDict.Values.ElementAt(1), null, static (_, _, place) => place!(), 0);
        PlayUntil(static () => IsShown);
        Tap(Take);
        // The second tap on the same spot must not pay again: the sum below is 20 once.
        Pointer.Tap(Pointer.Position);
        PlaySeconds(3);
        Assert.Equal((diamonds + 20, false), (Player.Gem, IsShown));
        Assert.False(Bonus.OpenDay7BonusWithCheck(false, true));

        // A week away loses no day, and the next one greets the player by itself.
        ComeBack(TimeSpan.FromDays(7));
        PlayUntil(static () => IsShown);
        Assert.Equal((1, false), (Saved.CurrentRewardIndex, Saved.IsClaim));
        Server.Skip(TimeSpan.FromDays(2));
        APIManager.Instance.HeartBeat();
        PlaySeconds(2);
        // Two more days without a claim leave the index at 1.
        Assert.Equal(1, Saved.CurrentRewardIndex);

        // Claims indexes 1 to 5. IsClaim turning false shows that the next day has begun, so the
        // loop stops at index 6 with the tower still unclaimed.
        while (Saved.CurrentRewardIndex < 6)
        {
            Bonus.Claim(default);
            Server.Skip(TimeSpan.FromDays(1));
            APIManager.Instance.HeartBeat();
            PlayUntil(static () => !Saved.IsClaim);
        }
        Tap("FocusButton");
        PlaySeconds(2);
        // The gifts of the next runs don't show yet.
        Assert.Equal([Tower], HomeMap.Map.Buildings.Values.Where(static building => building is { SceneObject.Active: true, Config.OpenActivityType: (int)EActivityType.DAY_7_BONUS })
            .Select(static building => building.Id));
        SavePicture("DailyBonus_Preview");
        Tap("GoBackButton");
        Shoot("DailyBonus_Day7");
        Tap(Take);
        PlayUntil(static () => Saved.IsClaim);
        // Storage holds the tower as soon as the claim is through; the map is checked only after
        // its scene has played.
        Assert.Equal(Tower, HomeMap.Point(TowerPoint).Storage.BuildingId);
        PlaySeconds(4);
        SavePicture("DailyBonus_Tower");
        Assert.Equal(Tower, HomeMap.Point(TowerPoint).CurrentBuilding?.Id);

        ComeBack(TimeSpan.FromDays(1));
        PlayUntil(static () => IsShown);
        Assert.Equal((2, 0, diamonds + 100), (Saved.CurrentId, Saved.CurrentRewardIndex, Player.Gem));
    }

    [Fact]
    public void A_claimed_day_goes_on_saying_what_it_has_paid()
    {
        const int Sprouts = 3;
        // Steps at least once, so that a run exists, and then up to the day that pays the friend
        // tree resource.
        for (Bonus.ToNextDay7Bonus(); Saved.CurrentRewardIndex < Sprouts;)
            Bonus.ToNextDay7Bonus();
        var paid = Lines();
        Assert.Equal(ConstDefine.RESOURCE_FRIENDTREE_UPGRADE_COST, Assert.Single(paid).m_ResourceId);
        Bonus.Claim(default);
        Player.FriendTreeLevel = 99;
        // Proves that the new tree level really changes what is useful. Without this the last
        // comparison would hold even if paid days were recalculated.
        Assert.NotEqual(paid, paid.ConvertAll(UserDataMoudule.Useful));
        Assert.Equal(paid, Lines());

        static List<Proceeds> Lines() => [.. Day7BonusModel.LinesOf(
            Sprouts, Day7BonusModel.FindReward(Day7BonusModel.CurrentRun!.RewardIdList[Sprouts])!).Select(static line => line.Line)];
    }
}

/// <summary>
/// Needs no home screen, as SecondsToRefresh works from a time in UTC milliseconds and an hour
/// alone. At 06:00 with hour 5 today's refresh is over, so 23 hours remain; at exactly 05:00 the
/// answer is a full day, not 0.
/// </summary>
public sealed class RefreshHourTests
{
    [Theory]
    [InlineData("01:00:00", 5, 4 * 3600)]
    [InlineData("04:59:59", 5, 1)]
    [InlineData("05:00:00", 5, 24 * 3600)]
    [InlineData("06:00:00", 5, 23 * 3600)]
    [InlineData("23:00:00", 0, 3600)]
    public void The_wait_runs_to_the_next_refresh_hour_and_is_never_nothing(string time, int hour, ulong seconds) =>
        Assert.Equal(seconds, Day7BonusModel.SecondsToRefresh((ulong)DateTimeOffset.Parse($"2026-03-04T{time}Z").ToUnixTimeMilliseconds(), hour));
}
