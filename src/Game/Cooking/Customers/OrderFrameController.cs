namespace Dwellory;

/// <summary>
/// The bubble beside a customer: the wishes and the patience that is left. It also keeps which wishes are promised to foods
/// on their way. There is one for each seat.
/// </summary>
public sealed class OrderFrameController : Component
{
    const float CheckedSeconds = 0.8f;
    const float PopSeconds = 0.1f;
    const float PopSize = 1.12f;
    const float SplashSeconds = 1;
    const float SeenThrough = 0.5f;
    const float ThinningSpeed = 8; // a second
    const float HeadReach = 0.7f; // world units

    readonly List<Wish> wishes = [];
    Image? green, yellow, red;
    Node? light;
    Node? urgent; // the rim that warns
    Node foodFrame = null!;
    Node paper = null!; // what the wishes stand on
    LevelCollection level = null!;
    bool isPraise;

    /// <summary>The praise that a level of likes offers while the customer is happy.</summary>
    public Node? PraiseTS { get; private set; }

    /// <summary>The wish that was served last.</summary>
    public Node? LastPrivideFoodTs { get; private set; }

    /// <summary>The wishes that are promised, by their places, in the order of the promises.</summary>
    public List<int> FreezedOrderFoodIndexList { get; } = [];

    public Customer? Customer { get; private set; }
    public float CurrentProcess { get; private set; }

    /// <summary>Makes the pictures of all foods that this kitchen knows.</summary>
    public void PreloadOrderFood(LevelCollection collection)
    {
        foodFrame = Node.Find("FoodFrame") ?? throw new InvalidOperationException($"'{Node}' has no FoodFrame.");
        foodFrame.DestroyChildren();
        GameItemPool.Instance.PreloadOrderFood(collection, foodFrame);
    }

    /// <summary>Takes up the order of a customer who has found a seat. The bubble stays hidden until the customer is there.</summary>
    public void Init(TimelineCustomerInfo info, LevelCollection collection, Customer customer)
    {
        (level, Customer) = (collection, customer);
        FindParts();
        isPraise = collection.CopyConfig.LevelPassType == (int)GamePassTypeEnum.E_Happy;
        PraiseTS?.Active = isPraise;
        light?.Active = false;
        urgent?.Active = false;
        FreezedOrderFoodIndexList.Clear();
        LastPrivideFoodTs = null;
        Node.Alpha = 1;
        TakeOrder(info);
        // The whole bubble turns round on the other side of the customer; what is in it doesn't.
        var side = collection.WorldMapConfig is { OrderFlipX: false } ? -1 : 1;
        Node.Scale = new(side, 1);
        foodFrame.Scale = new(side, 1);
        PraiseTS?.Scale = new(side, 1);
        SetProgress(1);
        ShowBar(green);
        Hide();
    }

    void FindParts()
    {
        light ??= Node.Find("ProgressBar/light");
        urgent ??= Node.Find("Bubble/Urgent");
        paper = this.Part("Bubble");
        PraiseTS ??= Node.Find("praise");
        green ??= Node.Get<Image>("ProgressBar/GreenBar");
        yellow ??= Node.Get<Image>("ProgressBar/YellowBar");
        red ??= Node.Get<Image>("ProgressBar/RedBar");
    }

    void TakeOrder(TimelineCustomerInfo info)
    {
        var forced = GameStaticMemberManager.Instance.DebugFoodId;
        var foods = forced == "" ? info.Foods : forced.Split(',').Select(int.Parse).ToList();
        var report = GameBIManager.Instance.LevelInfo;
        report.CustomerOrder++;
        report.FoodOrder += (uint)foods.Count;

        foreach (var child in foodFrame.Children)
            child.Active = false;
        wishes.Clear();
        foreach (var id in foods)
            if (level.MapConfigSet.GetFoodConfigByFoodId(id) is { } food
                && GameItemPool.Instance.GetOrderFoodClone(level, foodFrame, food) is { } icon)
            {
                FoodHelper.Instance.InitFoodNode(level, id, icon);
                icon.Active = true;
                wishes.Add(new Wish(food, icon));
            }
    }

    public void Show()
    {
        Node.Active = true;
        EventDispatcher.Instance.DispatchEvent(new GuideGameEvent(GGEventTypeEnum.CustomerShowOrder, 0));
        AudioManager.PlaySound("sfx_order_show");
    }

    public void Hide() => Node.Active = false;
    public bool IsShow() => Node.Alive() && Node.Active;

    public void SetProgress(float progress)
    {
        CurrentProcess = progress;
        green?.FillAmount = progress;
        yellow?.FillAmount = progress;
        red?.FillAmount = progress;
    }

    public void SetStage(PatienceStageEnum stage)
    {
        PraiseTS?.Active = stage == PatienceStageEnum.E_Happy && isPraise && !IsProvideAll(false);
        urgent?.Active = stage == PatienceStageEnum.E_Angry;
        switch (stage)
        {
            case PatienceStageEnum.E_Happy:
                ShowBar(green);
                break;
            case PatienceStageEnum.E_Upset or PatienceStageEnum.E_Normal:
                ShowBar(yellow);
                break;
            case PatienceStageEnum.E_Angry:
                ShowBar(red);
                break;
        }
    }

    void ShowBar(Image? shown)
    {
        green?.Node.Active = shown == green;
        yellow?.Node.Active = shown == yellow;
        red?.Node.Active = shown == red;
    }

    /// <summary>The first wish for a food that nothing is promised to; -1 when there is none.</summary>
    public int GetFoodIndex(int foodId)
    {
        for (var i = 0; i < wishes.Count; i++)
            if (wishes[i].Food.Id == foodId && !FreezedOrderFoodIndexList.Contains(i))
                return i;
        return -1;
    }

    public Node GetFoodNodeByIndex(int index) => wishes[index].Icon;

    /// <summary>A food has landed on its wish, which is ticked off and soon goes.</summary>
    public void ProvideFood(int foodId, int foodIndex)
    {
        if (foodIndex < 0 || foodIndex >= wishes.Count || wishes[foodIndex] is not { } wish || wish.Food.Id != foodId)
            return;
        LastPrivideFoodTs = wish.Icon;
        wish.SecondsLeft = wish.OwnSecondsLeft = CheckedSeconds;
        Tween.Sequence(wish.Icon, wish.Icon.ScaleTo(PopSize, PopSeconds), wish.Icon.ScaleTo(1, PopSeconds)).Then(() => TickOff(wish));
    }

    void TickOff(Wish wish)
    {
        foreach (var child in wish.Icon.Children)
            child.Active = child.Name == "Checked";
        AudioManager.PlaySound("sfx_order_get");
        GameBIManager.Instance.LevelInfo.FoodComplete++;
    }

    /// <summary>The foods that were served or are on their way, in that order.</summary>
    public List<int> GetDoneFoods() => FreezedOrderFoodIndexList.ConvertAll(index => wishes[index].Food.Id);

    /// <summary>Whether the whole order is promised or, as the picture shows it, gone.</summary>
    public bool IsProvideAll(bool relateUI)
    {
        if (!relateUI)
            return FreezedOrderFoodIndexList.Count >= wishes.Count;
        foreach (var wish in wishes)
            if (wish.Icon.Active)
                return false;
        return true;
    }

    /// <summary>A flash: the customer is patient again.</summary>
    public void SplashSmallFood(Action? done)
    {
        light?.Active = true;
        Tween.Later(SplashSeconds, () =>
        {
            light?.Active = false;
            done?.Invoke();
        });
    }

    /// <summary>Keeps served wishes in sight as long as their praise lasts.</summary>
    public void SetFoodCheckedDelayTime(float delayTime)
    {
        foreach (var wish in wishes)
            if (wish.SecondsLeft > 0)
                wish.SecondsLeft = delayTime;
    }

    [NotUsed]
    public void RevertFoodCheckedDelayTime()
    {
        foreach (var wish in wishes)
            wish.SecondsLeft = wish.OwnSecondsLeft;
    }

    protected override void OnUpdate(float seconds)
    {
        LetThrough(seconds);
        var hasChanged = false;
        foreach (var wish in wishes)
        {
            if (wish.SecondsLeft is null)
                continue;
            wish.OwnSecondsLeft -= seconds;
            wish.SecondsLeft -= seconds;
            if (wish.SecondsLeft > 0 || !wish.Icon.Active)
                continue;
            wish.Icon.Active = false;
            hasChanged = true;
        }
        if (hasChanged && IsProvideAll(true))
            Hide();
    }

    /// <summary>
    /// Whoever walks by behind the bubble hides it for a moment, as if in front of it: a wish on somebody's face reads as a beard.
    /// </summary>
    void LetThrough(float seconds)
    {
        var wanted = IsSomebodyBehind() ? SeenThrough : 1;
        if (Node.Alpha != wanted)
            Node.Alpha += Math.Clamp(wanted - Node.Alpha, -ThinningSpeed * seconds, ThinningSpeed * seconds);
    }

    bool IsSomebodyBehind()
    {
        var area = paper.WithRect().Area;
        var (left, right) = (paper.LocalToWorld(new(area.X, area.Y)).X, paper.LocalToWorld(new(area.X + area.Width, area.Y)).X);
        (left, right) = (Math.Min(left, right) - HeadReach, Math.Max(left, right) + HeadReach);
        return IsBehind(level.CustomerMgr.CustomerBornList) || IsBehind(level.CustomerMgr.CustomerWasteList);

        bool IsBehind(List<Customer> customers)
        {
            foreach (var other in customers)
                if (other.IsWalking && other.GetPosition(local: false).X is var x && x > left && x < right)
                    return true;
            return false;
        }
    }

    sealed class Wish(FoodConfig food, Node icon)
    {
        public readonly FoodConfig Food = food;
        public readonly Node Icon = icon;

        // Until a served wish goes; none while it waits.
        public float? SecondsLeft;
        public float? OwnSecondsLeft;
    }
}
