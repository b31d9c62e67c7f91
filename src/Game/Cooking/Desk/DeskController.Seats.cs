namespace Dwellory;

/// <summary>Where customers come in and stand.</summary>
public sealed partial class DeskController
{
    public List<Node> Entrances { get; } = [];

    /// <summary>The seats by name, in their order, each with whether somebody holds it.</summary>
    public OrderedDictionary<string, TorvikTuple<Node, bool>> SeatsMap { get; } = [];

    /// <summary>How much wider the kitchen is than the way between its entrances: customers walk faster in a wide one.</summary>
    public float ScreenScaleRatio { get; private set; } = 1;

    /// <summary>The seat, from 1, that the next customer must take; 0 for any.</summary>
    public int FixedCustomerPositionIndex { get; private set; }

    void InitSeats()
    {
        var frame = ResourcesManager.Instance.LoadResource<Template>(CookGameUIPath.OrderFrame);
        for (var n = 1; n <= GameCommonConst.C_SeatCount; n++)
        {
            var seat = Node.Part("NPC/Seat" + n);
            SeatsMap[seat.Name] = new(seat, false);
            var wishes = (frame?.Create(seat) ?? seat.AddChild("OrderFrame")).Add<OrderFrameController>();
            wishes.PreloadOrderFood(LevelCollection);
            wishes.Node.Active = false;
        }
        for (var n = 1; n <= GameCommonConst.C_EntranceCount; n++)
            Entrances.Add(Node.Part("NPC/Entrance" + n));
        AdjustEntrance();
    }

    /// <summary>Puts the entrances just outside the picture, however wide it is.</summary>
    void AdjustEntrance()
    {
        var (left, right) = (Entrances[0], Entrances[1]);
        var width = Node.WithRect().Width;
        var door = left.WithRect().Width;
        ScreenScaleRatio = width / (MathF.Abs(left.Position.X) + MathF.Abs(right.Position.X) - door);
        left.Move(-(width + door) / 2, left.Position.Y);
        right.Move((width + door) / 2, right.Position.Y);
        DebugUtil.Log($"screenWidth = {width} ScreenScaleRatio = {ScreenScaleRatio}");
    }

    /// <summary>Gives a customer a seat, or none. The last free one is only taken when there is no other.</summary>
    public Node? GetEmptySeat()
    {
        if (FixedCustomerPositionIndex > 0)
            return FixedCustomerPositionIndex <= SeatsMap.Count ? Take(SeatsMap.GetAt(FixedCustomerPositionIndex - 1).Value) : null;
        var free = SeatsMap.Values.Where(static seat => !seat.Item2).ToList();
        return free.Count == 0 ? null : Take(free[Stage.Random.Next(Math.Max(1, free.Count - 1))]);

        static Node? Take(TorvikTuple<Node, bool> seat)
        {
            if (seat.Item2)
                return null;
            seat.Item2 = true;
            return seat.Item1;
        }
    }

    /// <summary>How many customers may come now. One who must take a certain seat waits until all are free.</summary>
    public int GetEmptySeatCount()
    {
        var free = SeatsMap.Values.Count(static seat => !seat.Item2);
        return FixedCustomerPositionIndex > 0 && free < SeatsMap.Count ? 0 : free;
    }

    public void ResetSeatByName(string seatName)
    {
        if (SeatsMap.TryGetValue(seatName, out var seat))
            seat.Item2 = false;
    }

    /// <summary>Draws the seats with their wishes above all who walk by.</summary>
    public void TopSeats()
    {
        foreach (var seat in SeatsMap.Values)
            seat.Item1.MoveToFront();
    }

    public void SetFixedCustomerPositionIndex(int index) => FixedCustomerPositionIndex = index;
    [NotUsed] public void ReSetFixedCustomerPositionIndex() => FixedCustomerPositionIndex = 0;

    void FreeSeats()
    {
        FixedCustomerPositionIndex = 0;
        foreach (var seat in SeatsMap.Values)
            seat.Item2 = false;
    }
}
