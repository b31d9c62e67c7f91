namespace Dwellory;

/// <summary>What boosts and lessons do with the customers.</summary>
public sealed partial class CustomerManager
{
    const float MuffinSeconds = 2;

    // How near to the end of the best mood a customer must be for a candy to come by itself.
    const float NearlyUpset = 0.1f;

    /// <summary>Candies go out by themselves. The player can switch it off.</summary>
    public bool useSmallFoodAutomatically
    {
        get => UserDataMoudule.Instance.GetExtensionData(ExtensionDataKey.CloseAutoUseSmallFood)?.Parm1 is null or "" or "false";
        set => UserDataMoudule.Instance.SetExtensionData(ExtensionDataKey.CloseAutoUseSmallFood, value ? "false" : "true");
    }

    /// <summary>After a second chance all who wait are patient again, each a little less than the one before.</summary>
    public void ResetPatienceByBoost()
    {
        if (!LevelCollection.CopyConfig.Forbids(GameFailedTypeEnum.E_Leave))
            return;
        var count = 0;
        foreach (var customer in CustomerBornList)
            if (customer.State == CustomerStateEnum.E_WaitFinishing)
                customer.ResetPatience(0.1f * count++);
    }

    /// <summary>Gives a candy to the customer with the least patience; false when nobody needs one.</summary>
    public bool TryUseSmallFood() => FlySmallFood(FindForSmallFood(static customer => customer.CurrentProcess, most: 1));

    /// <summary>The same for a customer who is about to lose the best mood, or has lost it.</summary>
    public bool TryUseSamllFoodAutomatically() =>
        FlySmallFood(FindForSmallFood(
            static customer => customer.CurrentProcess - customer.CustomerTypeConfig.PatientSteps[2], NearlyUpset));

    Customer? FindForSmallFood(Func<Customer, float> need, float most)
    {
        Customer? found = null;
        foreach (var customer in CustomerBornList)
            if (customer is { IsWaiting: true, IsSmallFoodNow: false, IsBigFoodNow: false, CurrentProcess: > 0 } && need(customer) < most)
                (found, most) = (customer, need(customer));
        return found;
    }

    bool FlySmallFood(Customer? target)
    {
        if (target is null)
            return false;
        target.PausePatienceNow = true;
        target.IsSmallFoodNow = true;
        LevelCollection.GameUICtr.FlySmallFoodEffect(target.SeatNode!.WorldPosition, () =>
        {
            target.PausePatienceNow = false;
            target.UseSmallFood();
            target.IsSmallFoodNow = false;
        });
        return true;
    }

    void UseSmallFoodAutomatically(float dt)
    {
        const int SmallFood = (int)BoostTypeEnum.E_SmallFood;
        if ((tickTime += dt) <= SmallFoodCheckSeconds)
            return;
        tickTime = 0;
        if (!useSmallFoodAutomatically || !GameHelper.Instance.CheckIsBoostUnlock(LevelCollection, SmallFood) ||
            GameHelper.Instance.GetBoostCount(SmallFood) < 1 || GameGuideManager.Instance.IsBlockAutoUseSmallFood()
                || !TryUseSamllFoodAutomatically())
            return;
        StoreUIModel.Instance.UseBoost(SmallFood, 1, GameStartHelper.PlayReason(LevelCollection.LevelId), disEvent: true);
        GameBIManager.Instance.LevelInfo.BoostCandyUsed++;
    }

    /// <summary>A muffin for all who wait: nobody loses patience any more. False when nobody waits.</summary>
    public bool UseBigFood()
    {
        var isNeeded = false;
        foreach (var customer in CustomerBornList)
            if (customer is { IsWaiting: true, IsSmallFoodNow: false, IsBigFoodNow: false })
                isNeeded = customer.IsBigFoodNow = true;
        if (!isNeeded)
            return false;

        var treated = CustomerBornList.FindAll(static customer => customer.IsBigFoodNow);
        foreach (var customer in treated)
            customer.PausePatienceNow = true;
        LevelCollection.GameUICtr.FlyBigFoodEffect(null);
        LevelCollection.GameUICtr.Run(async () =>
        {
            await Wait.Seconds(MuffinSeconds);
            foreach (var customer in treated)
                if (customer.IsBigFoodNow)
                {
                    customer.PausePatienceNow = false;
                    customer.SetBigFoodEffectVisible(true);
                }
        });
        return true;
    }

    // ---- lessons

    public bool PauseCustomer { get; private set; }

    public void PauseCustomerTick() => SetPatiencePaused(true);
    public void ResumeCustomerTick() => SetPatiencePaused(false);
    public void PauseQueueTick() => PauseQueue = true;
    public void ResumeQueueTick() => PauseQueue = false;
    public void SetCustomerMaxCount(int count) => CustomerMaxCount = count;
    [NotUsed] public void ReSetCustomerMaxCount() => CustomerMaxCount = GameCommonConst.C_MaxCustomerCount;

    public void SetCustomerPatience(int stage)
    {
        foreach (var customer in CustomerBornList)
            customer.SetCustomerPatience(stage);
    }

    /// <summary>Puts the next customers at their seats at once.</summary>
    public void ForceProduceCustomer(int count)
    {
        for (; count > 0 && TryLetIn(out var customer); count--)
            customer.SwitchToForce();
    }

    void SetPatiencePaused(bool isPaused)
    {
        PauseCustomer = isPaused;
        foreach (var customer in CustomerBornList)
            customer.PausePatienceNow = isPaused;
    }
}
