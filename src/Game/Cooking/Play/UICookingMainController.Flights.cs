using System.Numerics;

namespace Dwellory;

/// <summary>What customers give flies to the goal, and what they get flies to them.</summary>
public partial class UICookingMainController
{
    const float UnitsPerSecond = 350;
    const float CoinSeconds = 0.6f, SecondsBetweenCoins = 0.15f;

    /// <summary>Between which shares of the way a flight bends, drawn anew each time.</summary>
    readonly record struct Bend(float FromX, float ToX, float FromY, float ToY)
    {
        public Vector2 Of(Vector2 from, Vector2 to) => from + (to - from) * new Vector2(Draw(FromX, ToX), Draw(FromY, ToY));

        static float Draw(float from, float to) => from + (to - from) * Stage.Random.NextSingle();
    }

    static readonly Bend praiseBend = new(-0.4f, 0.2f, 0.4f, 0.9f);
    static readonly Bend coinBend = new(-0.4f, 0.4f, 0.2f, 0.9f);

    /// <summary>How far from the middle of a customer the money lies, and how far below the goal it passes over all hats.</summary>
    const float BesideCustomer = 1.1f, BelowGoal = 0.35f;

    /// <summary>How far somebody walks while the money rises above the heads.</summary>
    const float WayDuringRise = 2;

    /// <summary>The money lies on the counter while somebody walks by, but no longer than this.</summary>
    const float LongestRest = 0.8f;

    int Score => LevelCollection.LevelResult.CurrentScore;

    public void OnPrivideFood(Customer customer)
    {
        if (PassType == GamePassTypeEnum.E_Dish && customer.OrderController.LastPrivideFoodTs is { } wish)
            FlyToGoal(GamePrefabEnum.FlyDish, wish, "sfx_get_dish");
    }

    public void OnCombo(Customer customer, int comboCount)
    {
        if (PassType == GamePassTypeEnum.E_Coin)
            SetProgressValue(Score);
        else if (PassType == GamePassTypeEnum.E_ComboCoin && GameHelper.Instance.GetComboReward(LevelCollection, comboCount) > 0)
            Run(() => FlyCoins(customer));
    }

    public void OnOrderFinish(Customer customer)
    {
        if (PassType == GamePassTypeEnum.E_Happy && customer.GetCurrentPatienceStage() == PatienceStageEnum.E_Happy)
        {
            if (customer.OrderController.PraiseTS is not { } praise)
                return;
            praise.Active = false;
            FlyToGoal(GamePrefabEnum.FlyPraise, praise, "sfx_get_like");
        }
        else if (PassType == GamePassTypeEnum.E_Coin && customer.OrderController.GetDoneFoods().Count > 0)
            Run(() => FlyCoins(customer));
    }

    void FlyToGoal(GamePrefabEnum kind, Node from, string sound)
    {
        var (start, goal) = (Place(from), Place(FlyGoalTS));
        var seconds = Vector3.Distance(from.Position, FlyGoalTS.Position) / UnitsPerSecond;
        Fly(kind, start, praiseBend.Of(start, goal), goal, seconds, () =>
        {
            AudioManager.PlaySound(sound);
            Arrive();
        });
    }

    /// <summary>A customer puts money on the counter, and it flies to the goal.</summary>
    async Task FlyCoins(Customer customer)
    {
        if (GameItemPool.Instance.GetClone(GamePrefabEnum.Pay) is not { } payment)
            return;
        var guest = customer.GetPosition(local: false);
        var side = Place(FlyGoalTS).X < guest.X ? -1 : 1;
        payment.WorldPosition = new(
            guest.X + side * BesideCustomer, LevelCollection.DeskCtr.EffectLandingPositionTS.WorldPosition.Y, guest.Z);
        payment.Active = true;
        AudioManager.PlaySound("sfx_get_coin");
        if (payment.GetInTree<Animator>() is { } animator)
            await animator.Play("CharacterCoin");
        var latest = Time.Now + LongestRest;
        await Wait.Until(() => Time.Now > latest || !IsPassed(payment.WorldPosition.X));
        payment.Active = false;

        var count = Stage.Random.Next(2, 4);
        for (var i = 0; i < count; i++)
            FlyMoney(Place(payment), Place(FlyGoalTS), CoinSeconds + i * SecondsBetweenCoins);
    }

    bool IsPassed(float place) => LevelCollection.CustomerMgr.CustomerBornList.Exists(customer =>
        customer.IsWalking && MathF.Abs(customer.GetPosition(local: false).X - place) < WayDuringRise);

    /// <summary>Money rises beside who gave it and goes aside above the heads: it crosses nobody, however far away the goal is.</summary>
    void FlyMoney(Vector2 from, Vector2 goal, float seconds)
    {
        var corner = new Vector2(from.X, goal.Y - BelowGoal);
        var turned = Vector2.Lerp(corner, goal, MathF.Min(1, BelowGoal / Vector2.Distance(corner, goal)));
        var rise = (corner.Y - from.Y) / (corner.Y - from.Y + Vector2.Distance(corner, goal));
        Fly(GamePrefabEnum.FlyCoin, from, corner, turned, seconds * rise, () =>
            Fly(GamePrefabEnum.FlyCoin, turned, Vector2.Lerp(turned, goal, 0.5f), goal, seconds * (1 - rise), Arrive));
    }

    void Arrive()
    {
        FlyGoalTS.Pulse(nameof(FlyGoalTS));
        SetProgressValue(Score);
    }

    /// <summary>A candy flies to a customer.</summary>
    public void FlySmallFoodEffect(Vector3 targetPos, Action? cb)
    {
        var (from, to) = (Place(SmallFoodTS), new Vector2(targetPos.X, targetPos.Y));
        Fly(GamePrefabEnum.SmallFood, from, coinBend.Of(from, to), to, 1, cb);
    }

    /// <summary>A muffin for all who wait.</summary>
    public void FlyBigFoodEffect(Action? action = null) => Run(async () =>
    {
        if (GameItemPool.Instance.GetClone(GamePrefabEnum.BigFood) is { } muffin)
        {
            muffin.Active = true;
            if (muffin.Get<Animator>("Bigfood") is { } animator)
                await animator.Play("Bigfood");
            muffin.Active = false;
        }
        action?.Invoke();
    });

    static void Fly(GamePrefabEnum kind, Vector2 from, Vector2 bend, Vector2 to, float seconds, Action? arrived)
    {
        if (GameItemPool.Instance.GetClone(kind) is not { } clone)
        {
            arrived?.Invoke();
            return;
        }
        clone.Active = true;
        clone.GetOrAdd<FlyTransformEffect>().InitData(from, bend, to, seconds, action: () =>
        {
            clone.Active = false;
            arrived?.Invoke();
        });
    }

    static Vector2 Place(Node node) => node.WorldPosition is var at ? new Vector2(at.X, at.Y) : default;
}
