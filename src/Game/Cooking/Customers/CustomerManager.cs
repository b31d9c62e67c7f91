using System.Diagnostics.CodeAnalysis;

namespace Dwellory;

/// <summary>Lets the customers of a level in, one after another, and looks after those who are here.</summary>
public sealed partial class CustomerManager
{
    const float SmallFoodCheckSeconds = 1;

    Queue<Customer> CustomerWaitQueue = [];
    float QueueElapseTime;
    int CustomerCountTick;
    float tickTime;

    public LevelCollection LevelCollection { get; private set; } = null!;

    /// <summary>The customers from the door to the moment they turn to leave, the first one first.</summary>
    public List<Customer> CustomerBornList { get; private set; } = [];

    /// <summary>The customers on their way out.</summary>
    public List<Customer> CustomerWasteList { get; private set; } = [];

    /// <summary>So many may be here at once.</summary>
    public int CustomerMaxCount { get; private set; }

    /// <summary>The level stands still.</summary>
    public bool InPauseAll { get; private set; }

    /// <summary>Nobody is let in.</summary>
    public bool PauseQueue { get; private set; }

    public void Init(LevelCollection collection)
    {
        LevelCollection = collection;
        CustomerMaxCount = GameCommonConst.C_MaxCustomerCount;
        InPauseAll = false;
        (CustomerBornList, CustomerWasteList, CustomerWaitQueue) = ([], [], []);
        DrawOrder().ForEach(AddToQueue);
        // A level begins with a customer, whoever comes first in a mixed row.
        QueueElapseTime = CustomerWaitQueue.TryPeek(out var first) ? first.TimelineInfo.Time : 0;
    }

    /// <summary>The level's customers, in their order or mixed.</summary>
    List<TimelineCustomerInfo> DrawOrder()
    {
        var infos = LevelCollection.TimelineConfig.Infos;
        return LevelCollection.CopyConfig.ComeInOrder ? infos : infos.Mixed();
    }

    void AddToQueue(TimelineCustomerInfo info)
    {
        // Somebody whose wishes the kitchen doesn't know would sit there for ever.
        if (info.Foods.Exists(food => LevelCollection.MapConfigSet.GetFoodConfigByFoodId(food) is not null))
            CustomerWaitQueue.Enqueue(new Customer(CustomerCountTick++, LevelCollection, info));
        else if (info.Foods.Count > 0)
            Log.Error($"Level {LevelCollection.LevelId}: a guest wishes for {string.Join(", ", info.Foods)}, which restaurant {LevelCollection.MapId} doesn't have. Nobody comes.");
    }

    public void Tick(float dt)
    {
        if (InPauseAll)
            return;
        if (!PauseQueue)
            MoveQueue(dt);
        for (var i = 0; i < CustomerBornList.Count; i++)
            CustomerBornList[i].Tick(dt);
        SeeOff();
        UseSmallFoodAutomatically(dt);
    }

    void MoveQueue(float dt)
    {
        if (CustomerWaitQueue.TryPeek(out var next))
        {
            QueueElapseTime += dt;
            if (QueueElapseTime > next.TimelineInfo.Time)
            {
                // While all places are taken the queue's clock stands still.
                if (TryLetIn(out _))
                    QueueElapseTime -= next.TimelineInfo.Time;
                else
                    QueueElapseTime -= dt;
            }
        }
        else if (LevelCollection.CopyConfig.TimeOut > 0)
            DrawOrder().ForEach(AddToQueue);
    }

    bool TryLetIn([NotNullWhen(true)] out Customer? customer)
    {
        customer = null;
        if (CustomerBornList.Count >= CustomerMaxCount || !CustomerWaitQueue.TryDequeue(out customer))
            return false;
        customer.State = CustomerStateEnum.E_Enter;
        CustomerBornList.Add(customer);
        LevelCollection.GameUICtr.ActionWhenCustomerWalkIn(customer.CustomerIndex + 1);
        EventDispatcher.Instance.DispatchEvent(new GuideGameEvent(GGEventTypeEnum.CustomerProduced, 0));
        return true;
    }

    void SeeOff()
    {
        for (var i = CustomerBornList.Count - 1; i >= 0; i--)
            if (CustomerBornList[i].State == CustomerStateEnum.E_WalkOuting)
            {
                CustomerWasteList.Add(CustomerBornList[i]);
                CustomerBornList.RemoveAt(i);
            }
        for (var i = CustomerWasteList.Count - 1; i >= 0; i--)
            if (CustomerWasteList[i].State == CustomerStateEnum.E_Exit)
                CustomerWasteList.RemoveAt(i);
    }

    /// <summary>Customers who come once more for a goal that is still missing.</summary>
    public void AddMoreCustomer(int addCount) => GuestsToAdd(addCount).ForEach(AddToQueue);

    /// <summary>Whether so many more customers bring what is missing when they are served well.</summary>
    public bool CanReachGoalWith(int addCount) =>
        Result.CurrentScore + Result.MostFrom(GuestsToAdd(addCount)) >= Result.NeedScore;

    /// <summary>Those who bring most, unless the level has an order of its own.</summary>
    List<TimelineCustomerInfo> GuestsToAdd(int count) => LevelCollection.CopyConfig.ComeInOrder
        ? [.. DrawOrder().Take(count)]
        : [.. DrawOrder().OrderByDescending(guest => Result.MostFrom([guest])).Take(count)];

    LevelResult Result => LevelCollection.LevelResult;

    public void Pause()
    {
        InPauseAll = true;
        foreach (var customer in CustomerBornList)
            customer.Avatar?.Stop();
    }

    public void Resume()
    {
        InPauseAll = false;
        foreach (var customer in CustomerBornList)
            customer.Avatar?.Resume();
    }

    public void ResetByGame()
    {
        CustomerCountTick = 0;
        foreach (var customer in CustomerWasteList.Concat(CustomerBornList))
            customer.Dismiss();
        Init(LevelCollection);
    }

    /// <summary>
    /// Who gets a finished food, and which place of the order: of all who wait for it the one with the least patience.
    /// </summary>
    public TorvikTuple<Customer, int>? GetMatchOrderByFoodId(int foodId)
    {
        Customer? best = null;
        foreach (var customer in CustomerBornList)
            if (customer.State == CustomerStateEnum.E_WaitFinishing && customer.OrderController.IsShow() && customer.CurrentProcess > 0 &&
                customer.CurrentProcess <= (best?.CurrentProcess ?? 1) && customer.OrderController.GetFoodIndex(foodId) >= 0)
                best = customer;
        return best is null ? null : new(best, best.OrderController.GetFoodIndex(foodId));
    }

    /// <summary>Customers in the queue and in the restaurant.</summary>
    public int GetLeftCustomerCount() => CustomerWaitQueue.Count + CustomerBornList.Count;

    /// <summary>Somebody waits or is still to come.</summary>
    public bool HasAnybodyToServe =>
        CustomerWaitQueue.Count > 0 || CustomerBornList.Exists(static customer => customer.State < CustomerStateEnum.E_ReadyWalkOut);

    public int GetCustomerCountOnScreen() => CustomerBornList.Count;

    public List<string> GetShowedAvatarNames() =>
        [.. CustomerBornList.Concat(CustomerWasteList).Select(static customer => customer.Avatar?.AvatarName).OfType<string>()];
}
