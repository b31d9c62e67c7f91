/*
 * Tells the client the rules and waiting times of its energy and tree, and brings its bag and the
 * server's purse together. Sync is the fullest path: it first takes over a later bag that the
 * client knows, then pays won levels and completed home levels on top, and answers with a whole
 * new bag. Payments are guarded by marks in the player's state, Had for levels and HomeLevel for
 * the home, so the client may tell the same thing again.
 */
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;
using static TorvikSDK.Network.API.Protocol.SGetInit.Types;

namespace Dwellory.Server;

/// <summary>The first facts after a login, and the energy that the player wins while cooking and building.</summary>
sealed class BagRequests(Economy economy, WheelRules wheel, GameTables tables, TimeProvider clock, int? calendarDay)
{
    static readonly string[] EventsWithLevels = ["OPS_EVENT_TYPE_EXTERNAL_RESTAURANT", "OPS_EVENT_TYPE_BEACH_PARTY"];

    /// <summary>
    /// Reckoned once for the whole run. CalendarRequests does the same with its own clock and day,
    /// and HasMet recognises the event ids made there only while both shifts agree.
    /// </summary>
    readonly int daysAhead = Season.DaysAhead(clock.Now(), calendarDay);

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CGetInit, SGetInit>(Init);
        dispatcher.Answer<CGetRestoreStatus, SGetRestoreStatus>(RestoreStatus);
        dispatcher.Answer<CSyncBagData, SSyncBagData>(Sync);
        dispatcher.Answer<CSpinEnergyLevelAdd, SSpinEnergyLevelAdd>(AddLevelEnergy);
    }

    /// <summary>
    /// The interval is kept in milliseconds but told in seconds, hence the division: 300,000 would
    /// go out as 300.
    /// </summary>
    SGetInit Init(Player player, CGetInit request) => new()
    {
        Config = new ServerConfig
        {
            SpinEnergyCost = Economy.SpinCost,
            SpinEnergyLimit = Economy.Energy.Enough,
            SpinEnergyRefillAmount = Economy.Energy.Amount,
            SpinEnergyRefillTime = (uint)(Economy.Energy.Interval / 1000),
            MaxShieldAmount = ConstDefine.MAX_SHIELD_NUM,
            ExtraShieldToSpinEnergyAmount = Economy.EnergyForShield,
            LockSpinNodes = { wheel.WatchedPoints },
            FriendTokenLevel = { economy.TreeLevels.Select(TreeLevel) },
        },
        RestoreStatus = new RestoreStatus
        {
            EnergyRemainTime = economy.EnergyRemaining(player.State),
            TreeRemainTime = economy.TreeRemaining(player.State),
        },
    };

    /// <summary>
    /// ToBag counts Told up, so even this question changes the player.
    /// </summary>
    SGetRestoreStatus RestoreStatus(Player player, CGetRestoreStatus request) => new()
    {
        EnergyRemainTime = economy.EnergyRemaining(player.State),
        TreeRemainTime = economy.TreeRemaining(player.State),
        Bag = player.State.Purse.ToBag(),
    };

    SSyncBagData Sync(Player player, CSyncBagData request)
    {
        var sent = request.BagSyncData ?? new BagSyncData();
        // Recall overwrites the purse, so it must come before the payments below, or they would be
        // lost. Only a higher count is taken: with 7 told, a known bag 9 replaces the purse and
        // the answer is bag 10, while a known bag 7 changes nothing.
        if (request.DwelloryBag is { } known && known.DwelloryCount > player.State.Purse.Told)
        {
            player.State.Purse.Recall(known, Economy.Energy.Enough, economy.TopTreeLevel);
            // The recalled bag already holds the rewards of these levels. Without this line
            // PayHomeLevels would pay them again.
            player.State.HomeLevel = Math.Max(player.State.HomeLevel, (int)request.DwelloryPaidHomeLevel);
        }
        foreach (var level in sent.LevelEnergy)
            PayLevel(player.State, level.LevelId, level.Count, level.IsAd, level.ActivityId);
        PayHomeLevels(player.State, (int)sent.CurrentHomeLevel);
        if (sent.IsUnlockFriendTree)
            player.State.Purse.HasTree = true;
        var answers = Receipts.Recall(player.State, request.DwelloryClaims);
        // The level lines go back as they came, including those that paid nothing this time.
        return new SSyncBagData
        {
            DwelloryAnswers = { answers },
            Bag = player.State.Purse.ToBag(),
            BagSyncData = new BagSyncData { LevelEnergy = { sent.LevelEnergy } },
        };
    }

    SSpinEnergyLevelAdd AddLevelEnergy(Player player, CSpinEnergyLevelAdd request)
    {
        PayLevel(player.State, request.LevelId, request.Count, request.IsAd, request.ActivityId);
        return new SSpinEnergyLevelAdd { Bag = player.State.Purse.ToBag() };
    }

    /// <summary>Pays for a won level or its video: once, though the player tells it again until an answer has come.</summary>
    void PayLevel(PlayerState player, uint level, uint energy, bool isAd, string activity)
    {
        // The event is checked before the mark is set, so a line refused for its event can still
        // be paid later. A win and its video have marks of their own: level 12 outside events
        // gives "win 12 " and "video 12 ". The amount is the client's word, capped at
        // MostLevelEnergy.
        if ((activity == "" || HasMet(player, activity)) && player.Had.Add($"{(isAd ? "video" : "win")} {level} {activity}"))
            player.Purse.PayEnergy(Math.Min(energy, economy.MostLevelEnergy));
    }

    /// <summary>Whether an id names a round of an event with levels of its own that ran while the player was here.</summary>
    bool HasMet(PlayerState player, string activity) => clock.Now() is var now && tables.Calendar.Events.Any(row =>
        EventsWithLevels.Contains(row.Type)
            && Season.Between(player.Since.BeganAt(now), now, row, daysAhead).Any(season => activity == $"{row.Id}{season.Round}"));

    /// <summary>Pays for every home level that the player has completed since the last time.</summary>
    void PayHomeLevels(PlayerState player, int level)
    {
        // With HomeLevel 3 and a told level of 5, rows 3 and 4 are paid and HomeLevel becomes 5;
        // telling 5 again, or less, pays nothing. The query runs only when Pay walks through it,
        // so HomeLevel must not be raised before that, or the rows would be gone.
        var completed = tables.Decoration.HomeLevelConfigList.Where(row => row.HomeLevel >= player.HomeLevel && row.HomeLevel < level);
        player.Purse.Pay(completed.SelectMany(row => Proceeds.Parse(row.LevelupReward)));
        player.HomeLevel = Math.Max(player.HomeLevel, level);
    }

    static ServerConfig.Types.FriendTokenLevel TreeLevel(DecorationBuildingLevelConfig row) => new()
    {
        Level = (uint)row.Level,
        ProduceId = (uint)row.ProduceId,
        Limit = (uint)row.Limit,
        RefillTime = (uint)row.RefillTime,
        RefillAmount = (uint)row.RefillAmount,
        PriceId = (uint)row.PriceId,
        Price = (uint)row.Price,
    };
}
