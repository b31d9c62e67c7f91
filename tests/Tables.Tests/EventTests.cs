/*
 * Checks two event configs. A day of the prop rush turns two texts into sections and rewards.
 * Piggy banks are loaded from JSON for a nested player, whose payments decide the user group, and
 * the group's list decides the banks.
 */
namespace Dwellory.Tables.Tests;

public class EventTests
{
    [Theory]
    [InlineData("301,2#401,5", "101,1#101,9", 2, 9)]
    [InlineData("301,2", "101,1#", 0, null)]
    [InlineData("301", "101,1", 0, null)]
    public void A_day_of_the_prop_rush_has_sections_only_if_both_texts_are_whole(string props, string rewards, int sections, int? last)
    {
        // Sections are split at "#", so "301,2#401,5" with "101,1#101,9" gives two, the last
        // paying 9. One part without its amount, or an empty part after a trailing "#", voids the
        // whole day.
        var day = new PropsRushConfig { PropsTarget = props, RewardList = rewards };
        day.ParseData();

        Assert.Equal(sections, day.MaxSection);
        Assert.Equal(last, day.GetLastReward()?.m_Amount);
    }

    [Theory]
    [InlineData(0, 0, 0, "9")] // has never paid: the group for everybody else
    [InlineData(500, 1, 500, "101 102 103")]
    [InlineData(1000, 30, 1000, "101 102 103")] // the upper bound belongs to a group, the lower does not
    [InlineData(1001, 1, 500, "9")]
    [InlineData(500, 31, 500, "9")]
    [InlineData(500, 1, 1001, "9")]
    [InlineData(0, 1, 500, "9")]
    [InlineData(500, 0, 500, "9")]
    [InlineData(500, 1, 0, "9")]
    public void The_row_of_piggy_banks_follows_what_the_player_has_paid(double cents, int daysAgo, double average, string banks)
    {
        var player = new Player { Payments = new(cents, daysAgo * TimeSpan.MillisecondsPerDay, average) };
        var piggy = new PiggyBankActivityConfigManager(player);
        // Payments are in cents and the bounds in whole units: 1000 cents just fit a maximum of
        // "10". List 1 runs 1, 2, 3 and back to 1, yet each bank is expected once.
        piggy.InitConfigs("""
            { "activityconfig": [ { "Id": "9" }, { "Id": "101" }, { "Id": "102" }, { "Id": "103" } ],
              "piggylist": [ { "Id": 1, "PiggyConfigId": 101, "NextPiggyId": 2 }, { "Id": 2, "PiggyConfigId": 102, "NextPiggyId": 3 },
                             { "Id": 3, "PiggyConfigId": 103, "NextPiggyId": 1 }, { "Id": 4, "PiggyConfigId": 9 } ],
              "usergroup": [ { "Id": 1, "PiggyListId": 1, "PaymentAmountMin": "0", "PaymentAmountMax": "10", "AvgPaymentMin": "0",
                               "AvgPaymentMax": "10", "LastPaymentTimeMin": "0", "LastPaymentTimeMax": "30" },
                             { "Id": 2, "PiggyListId": 4, "PaymentAmountMin": "-1" } ] }
            """);

        Assert.Equal(banks, string.Join(' ', piggy.GetPiggyBankActivityConfigs().Select(b => b.Id)));

        // These payments fit group 1, so a player who got "9" would now get the other row if the
        // group were chosen afresh.
        player.Payments = new(500, 1000, 500); // paying more does not move anybody
        piggy.ResetUserGroup();
        Assert.Equal(banks, string.Join(' ', piggy.GetPiggyBankActivityConfigs().Select(b => b.Id)));
    }

    sealed class Player : IPiggyBankPlayer
    {
        public PaymentHistory Payments { get; set; }
        public string CurrentBank => "9";
        public int? UserGroup { get; set; }
    }
}
