/*
 * Shows a win streak in two places: as a badge whose bar fills, and as a picture that flies to its
 * boost during a level. The badge reads its numbers from WinStreakActivityModel when it starts,
 * shows them, and tweens the bar only if the last win moved it. The flier depends on Init, which
 * picks picture and clip; events of that clip then call Fly and OnAnimationStateOver.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>How long the streak is. After a win its bar fills by that win.</summary>
public sealed class WinStreakStartUiScheduleController : LevelBadge
{
    const float FillSeconds = 1.4f;

    /// <summary>False while its window closes.</summary>
    public bool IsCloseEnable { get; set; } = true;

    static WinStreakActivityModel Model => WinStreakActivityModel.Instance;

    protected override long TimeLeft => (long)Model.GetActivityLeftTime();

    public static WinStreakStartUiScheduleController? AddTo(Node group) =>
        Create<WinStreakStartUiScheduleController>($"UI/{Model.GetResFolder()}/WinStreakStartUiSchedule", group);

    /// <summary>Starts what follows the badge, if anything does.</summary>
    [NotUsed]
    public void Init(Func<Task>? next)
    {
        if (next is not null)
            UIRoot.Instance.Run(next);
    }

    /// <summary>Lights the flame when the bar is full.</summary>
    public void exchange() => (this.Part("Root/Enabled").Active, this.Part("Root/Disabled").Active) = (Bar.Value >= 1, Bar.Value < 1);

    protected override void OnStarted()
    {
        var (wins, needed, goal) =
            ((int)Model.GetWinLevelContinuousAmount(), Model.GetLevelCountLimitWithReward(), Model.GetActivedPercent());
        // After a won level the bar starts one win back: 3 wins start from 2, and 0 wins start
        // from 0, not -1. In other cases, or when needed is 0, start equals goal and no fill runs.
        var start = IsLevelComplete && needed > 0 ? LevelCount.Of(Math.Max(0, wins - 1), needed).Progress : goal;
        ShowProgress(start, LevelCount.Of(wins, needed).Text);
        exchange();
        AnimationExchange.OnEvent(this, nameof(exchange), exchange);
        if (start < goal)
            Run(() => Fill(start, goal));
    }

    protected override void OnClicked()
    {
        if (IsCloseEnable)
            Model.OpenNotice(isAuto: !GameMain.App.WorldMgr.IsLevelStartUIOpened());
    }

    async Task Fill(float from, float to)
    {
        await Tween.Number(from, to, FillSeconds, value => Bar.Value = value, Node);
        // Ends exactly on the target, so exchange, called by the animation's event, sees the same
        // full bar as the test below.
        Bar.Value = to;
        if (to >= 1)
            await AnimationExchange.Play(Exchange);
    }
}

/// <summary>
/// Shows in the kitchen which boost the streak has brought, and flies it to its place. The display lets the level go on.
/// </summary>
public sealed class WinStreakGameUIController : Component
{
    Node? gameUIBoost;

    public void Init(LevelResult levelResult, BoostTypeEnum typeEnum, Node gameUIBoost)
    {
        // Stored before the early return because OnDisabled reads it.
        this.gameUIBoost = gameUIBoost;
        List<BoostTypeEnum> used = [.. GameStartHelper.LastingBoosts.Where(levelResult.Uses)];
        if (!used.Contains(typeEnum))
        {
            Node.Active = false;
            return;
        }
        // Counts from 1 through all lasting boosts, while the clip's number counts only the used
        // ones. If the second of three is unused, the third gets picture 3 but clip Buff2.
        var number = GameStartHelper.LastingBoosts.TakeWhile(boost => boost != typeEnum).Count() + 1;
        this.Part<Image>("Root/Flier/Buff").Sprite = ResourcesManager.Instance
            .GetSpriteVariant(WinStreakActivityModel.Instance.GetResFolder() + "Atlas", $"WinStreak_game_icon_buff_{number}");
        var animator = this.Part<Animator>("");
        animator.OnEvent(this, nameof(OnAnimationStateOver), OnAnimationStateOver);
        animator.OnEvent(this, nameof(Fly), Fly);
        _ = animator.Play($"WinStreakGameUI_Buff{used.IndexOf(typeEnum) + 1}{(DeviceHelper.IsTablet ? "_IPAD" : "")}");
    }

    public void OnAnimationStateOver() => Node.Active = false;

    protected override void OnDisabled()
    {
        // Without Init, or once the boost's node is destroyed, there is no icon to show.
        if (gameUIBoost is { IsDestroyed: false })
            gameUIBoost.Part("WinStreakIconImage").Active = true;
    }

    void Fly()
    {
        const float Seconds = 0.5f;
        var flier = this.Part("Root/Flier");
        var (from, to) = (flier.WorldPosition, gameUIBoost!.LocalToWorld(gameUIBoost.WithRect().Area.Center));
        // Each step is measured from the fixed starting point, and the flier keeps its own Z.
        Tween.Number(0, 1, Seconds, way => flier.WorldPosition = Vector3.Lerp(from, new(to, from.Z), way), flier).With(Ease.QuadIn);
    }
}
