using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;
using static TorvikSDK.Network.API.Protocol.Reel.Types;

namespace Dwellory.Server;

/// <summary>The wheel and the boxes of a visit, by the tables: what they hold for a player, and what chance picks.</summary>
sealed class WheelRules(GameTables tables)
{
    /// <summary>
    /// The client tells whether a point can be built on, not whether it is built. So for each point that begins a stage
    /// this is one that waits for it alone.
    /// </summary>
    readonly Dictionary<int, int> followers = tables.Wheel.Stages
        .Select(stage => (stage.BuildingPoint, Follower: tables.Decoration.buildingPointConfigs.Find(point =>
            point.OpenValueList is [var only] && only == $"{stage.BuildingPoint}")))
        .Where(pair => pair.Follower != null)
        .ToDictionary(pair => pair.BuildingPoint, pair => pair.Follower!.Id);

    /// <summary>The points whose state the client must send before each look at the wheel.</summary>
    public IEnumerable<ulong> WatchedPoints => followers.Values.Select(point => (ulong)point);

    /// <summary>The wheel for a player whose home has come so far.</summary>
    public Wheel WheelOf(CPrepareSpin request)
    {
        var home = request.UnlockCondition ?? new UnlockCondition();
        var open = home.BuildingNodes.Where(node => node.NodeUnlock).Select(node => (int)node.NodeId).ToHashSet();
        var stage = tables.Wheel.StageOf(point => followers.TryGetValue(point, out var follower) && open.Contains(follower));
        return new Wheel((int)request.AreaId, stage.Stage, (uint)tables.Wheel.HighestBet((int)home.HomeLevel));
    }

    public IEnumerable<Reel> ReelsOf(Wheel wheel) => Enumerable.Range(1, (int)wheel.Bets).Select(bet => new Reel
    {
        ReelId = (uint)WheelConfigManager.ReelId(wheel.Stage, bet),
        ReelElements =
        {
            tables.Wheel.SlotsOf(wheel.Stage).Select(slot => new ReelElement
            {
                ItemType = (uint)slot.Type,
                ItemCount = CountOf(wheel, slot),
                GoldEffect = (uint)slot.GoldEffect,
            }),
        },
    });

    /// <summary>The slot where the wheel stops, what it holds and how much of that.</summary>
    public (int Slot, SpinType Type, uint Count) Spin(PlayerState player, Random random, SpinType? wish = null)
    {
        var slots = tables.Wheel.SlotsOf(player.Wheel.Stage);
        var wished = slots.Where(slot => (SpinType)slot.Type == wish).ToList();
        var slot = wished.Count > 0 ? random.Draw(wished, static slot => slot.Odds) : Deal(slots, player.SlotsDealt, random);
        return (slots.IndexOf(slot), (SpinType)slot.Type, CountOf(player.Wheel, slot));
    }

    /// <summary>
    /// Slots come like the cards of a deck that holds each as often as its odds say. Of five that are drawn the one counts
    /// that keeps the coins closer to their average, so no run of luck lasts, good or bad.
    /// </summary>
    WheelSlotConfig Deal(List<WheelSlotConfig> slots, Dictionary<int, int> dealt, Random random)
    {
        int Left(WheelSlotConfig slot) => Math.Max(0, slot.Odds - dealt.GetValueOrDefault(slot.Slot));

        if (slots.Sum(Left) == 0)
            dealt.Clear();
        var average = slots.Sum(slot => slot.Odds * UnitsIn(slot)) / slots.Sum(static slot => slot.Odds);
        var lead = slots.Sum(slot => dealt.GetValueOrDefault(slot.Slot) * (UnitsIn(slot) - average));
        var slot = Enumerable.Range(0, 5).Select(_ => random.Draw(slots, Left))
            .MinBy(slot => Math.Abs(lead + UnitsIn(slot) - average))!;
        dealt[slot.Slot] = dealt.GetValueOrDefault(slot.Slot) + 1;
        return slot;
    }

    /// <summary>The coins that a slot brings on average, with those that are dug up on a visit.</summary>
    double UnitsIn(WheelSlotConfig slot) => (SpinType)slot.Type switch
    {
        SpinType.Coin => slot.Amount,
        SpinType.Visit => tables.Wheel.VisitBoxes.Where(static box => box.ItemId == ConstDefine.RESOURCE_BUILDING_COIN_ID)
            .Sum(static box => (box.Min + box.Max) / 2.0),
        _ => 0,
    };

    /// <summary>What the player digs up, in this order. The last box is the perfect one; it only shows when it holds a chest.</summary>
    public IEnumerable<BoxElement> VisitBoxes(Wheel wheel, Random random)
    {
        var boxes = tables.Wheel.VisitBoxes.GroupBy(box => box.Box).OrderBy(box => box.Key)
            .Select(choices => BoxOf(wheel, random.Draw([.. choices], choice => choice.Odds)))
            .ToArray();
        // Else the second find would always be the chest.
        random.Shuffle(boxes.AsSpan(..^1));
        return boxes;
    }

    BoxElement BoxOf(Wheel wheel, VisitBoxConfig box)
    {
        var unit = box.ItemId == ConstDefine.RESOURCE_BUILDING_COIN_ID ? UnitOf(wheel) : 1;
        return new BoxElement { ItemId = (uint)box.ItemId, ItemCountMin = (uint)box.Min * unit, ItemCountMax = (uint)box.Max * unit };
    }

    uint CountOf(Wheel wheel, WheelSlotConfig slot) => (uint)slot.Amount * ((SpinType)slot.Type == SpinType.Coin ? UnitOf(wheel) : 1);

    uint UnitOf(Wheel wheel) => (uint)(tables.Wheel.Stages.Find(stage => stage.Stage == wheel.Stage)?.CoinUnit ?? 0);
}
