/*
 * Keeps two books in step with the level's events: which foods each customer still waits for, and
 * how many of each food that makes in all. An order adds to both, a served food is taken off both,
 * and a leaving customer takes along whatever is still open. Merge walks the orders themselves,
 * while IsWanted only asks for the sums, so a change to one book must be made in the other as
 * well.
 */
using System.Text.Json;

namespace Dwellory;

/// <summary>The orders as the robot notes them.</summary>
public sealed partial class RobotController
{
    /// <summary>The open orders by the numbers of their customers. What was served is 0.</summary>
    readonly Dictionary<int, OrderStruct> orders = [];

    /// <summary>How many of each food the open orders still want.</summary>
    readonly Dictionary<int, int> orderFoods = [];

    (string Key, Delegate Listener)[] Listeners =>
    [
        (RobotEventConst.C_GameStart, OnGameStart),
        (RobotEventConst.C_GameEnd, OnGameEnd),
        (RobotEventConst.C_CustomerOrder, OnCustomerOrder),
        (RobotEventConst.C_CustomerLeave, OnCustomerLeave),
        (RobotEventConst.C_ProvideFood, OnCustomerProvideFood),
        (RobotEventConst.C_CookPhaseUpdate, OnCookPhaseUpdate),
    ];

    public void OnCustomerOrder(Customer customer)
    {
        var foods = customer.TimelineInfo.Foods;
        // The foods are copied because served slots are overwritten with 0 here, which must not
        // reach the customer's own list.
        orders[customer.CustomerIndex] = new OrderStruct { Foods = [.. foods], Customer = customer };
        foreach (var food in foods)
            orderFoods[food] = orderFoods.GetValueOrDefault(food) + 1;
        DebugUtil.Log($"[robot] customer {customer.CustomerIndex} order {string.Join(' ', foods.Concat([0, 0, 0]).Take(3))}");
        DumpOrders();
    }

    public void OnCustomerProvideFood(int foodId, Customer customer)
    {
        DebugUtil.Log($"[robot] customer {customer.CustomerIndex} provide food {foodId}");
        // Comes before the lookup: the food has left the kitchen even when its customer is no
        // longer in the books.
        AllowOneMore(foodId);
        if (!orders.TryGetValue(customer.CustomerIndex, out var order))
        {
            DebugUtil.LogError($"[robot] provide customer {customer.CustomerIndex} when leave");
            return;
        }
        // Takes the first slot that matches: of the foods 5 and 5, one serving leaves 0 and 5. The
        // slot is zeroed, not removed, because the lock keys count on its position.
        if (order.Foods.IndexOf(foodId) is >= 0 and var slot)
        {
            orderFoods[foodId]--;
            order.Foods[slot] = 0;
            foodMergeLock.Remove(KeyOf(order, slot));
        }
        DumpOrders();
    }

    public void OnCustomerLeave(Customer customer)
    {
        DebugUtil.Log($"[robot] customer {customer.CustomerIndex} leave progress {customer.CurrentProcess}");
        if (!orders.Remove(customer.CustomerIndex, out var order))
        {
            DebugUtil.LogError($"[robot] customer leave twice {customer.CustomerIndex}");
            return;
        }
        // Served slots are 0 and were counted down when they were provided, so only the rest is
        // taken off.
        foreach (var food in order.Foods.Where(static food => food > 0))
            orderFoods[food]--;
        DumpOrders();
    }

    /// <summary>Writes down what is still open.</summary>
    public void DumpOrders()
    {
        if (DebugUtil.Sink is null)
            return;
        var open = orders.ToDictionary(static order => order.Key, static order => order.Value.Foods);
        DebugUtil.Log("[robot] orders = " + JsonSerializer.Serialize(open));
        DebugUtil.Log("[robot] orderFoods = " + JsonSerializer.Serialize(orderFoods));
    }

    public void OnGameStart() => DebugUtil.Log("[robot] game start");
    public void OnGameEnd() => DebugUtil.Log("[robot] game end");
    public void OnCookPhaseUpdate() => DebugUtil.Log("[robot] cook phase update");

    bool IsWanted(int food) => orderFoods.GetValueOrDefault(food) > 0;

    /// <summary>
    /// Customer 3 with slot 2 gives 32. Keys stay distinct as long as slots run from 0 to 9.
    /// </summary>
    static int KeyOf(OrderStruct order, int slot) => 10 * order.Customer.CustomerIndex + slot;
}
