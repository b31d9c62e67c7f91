namespace Dwellory;

/// <summary>The orders as the auto-player notes them.</summary>
public sealed partial class RobotController
{
    /// <summary>The open orders by the numbers of their guests. What was served is 0.</summary>
    readonly Dictionary<int, OrderStruct> orders = [];

    (string Key, Delegate Listener)[] Listeners =>
    [
        (RobotEventConst.C_GameStart, OnGameStart),
        (RobotEventConst.C_GameEnd, OnGameEnd),
        (RobotEventConst.C_CustomerOrder, OnCustomerOrder),
        (RobotEventConst.C_CustomerLeave, OnCustomerLeave),
        (RobotEventConst.C_ProvideFood, OnCustomerProvideFood),
        (RobotEventConst.C_CookPhaseUpdate, OnCookPhaseUpdate),
    ];

    bool IsWished(int foodId)
    {
        if (foodId > 0)
            foreach (var order in orders.Values)
                if (order.Foods.Contains(foodId))
                    return true;
        return false;
    }

    public void OnCustomerOrder(Customer customer)
    {
        orders[customer.CustomerIndex] = new OrderStruct { Foods = [.. customer.TimelineInfo.Foods], Customer = customer };
        DebugUtil.Log($"[robot] customer {customer.CustomerIndex} order {string.Join(' ', customer.TimelineInfo.Foods)}");
    }

    public void OnCustomerProvideFood(int foodId, Customer customer)
    {
        DebugUtil.Log($"[robot] customer {customer.CustomerIndex} provide food {foodId}");
        menu.MakeRoom(foodId);
        if (!orders.TryGetValue(customer.CustomerIndex, out var order))
        {
            DebugUtil.LogError($"[robot] provide customer {customer.CustomerIndex} when leave");
            return;
        }
        if (order.Foods.IndexOf(foodId) is >= 0 and var slot)
        {
            order.Foods[slot] = 0;
            foodMergeLock.Remove(SlotKey(customer, slot));
        }
    }

    public void OnCustomerLeave(Customer customer)
    {
        DebugUtil.Log($"[robot] customer {customer.CustomerIndex} leave progress {customer.CurrentProcess}");
        if (!orders.Remove(customer.CustomerIndex))
            DebugUtil.LogError($"[robot] customer leave twice {customer.CustomerIndex}");
    }

    public void OnGameStart() => DebugUtil.Log("[robot] game start");
    public void OnGameEnd() => DebugUtil.Log("[robot] game end");
    public void OnCookPhaseUpdate() => DebugUtil.Log("[robot] cook phase update");

    static int SlotKey(Customer customer, int slot) => slot + 10 * customer.CustomerIndex;
}
