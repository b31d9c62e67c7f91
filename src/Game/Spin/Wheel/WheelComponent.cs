namespace Dwellory;

public enum WheelSpinState { PreSpin, FirstSpin, MidSpin, PreEnd, End }

public enum WheelBlurState { None, FadeIn, FullBlur, FadeOut }

/// <summary>
/// The wheel's body. It turns in whole turns until the result is there and always ends upright, so the container of the slots
/// alone decides which one stands under the lantern.
/// </summary>
public sealed class WheelComponent : Component
{
    public const float SlotAngle = 360f / SpinModule.SlotCount;

    const float FastSpinSpeedFactor = 0.5f;
    const float AccelerateTime = 0.45f, InnerSpinLength = 0.3f, FinalSpinLength = 2, MinimumSpinTime = 2; // seconds
    const int InnerSpinCount = 6;
    const float BlurComes = 0.45f, BlurGoes = 0.8f; // seconds
    const float MeltsFrom = 0.5f, StreaksFrom = 0.85f; // shares of the blur

    WheelContainerAnimation container = null!;
    UISpinItem[] slots = [];
    Node light = null!, rings = null!, vague = null!, wedges = null!;
    WheelBlurState blurState;
    float blur, speedFactor = 1;
    int lit = -1;

    /// <summary>When the last turn ended, to the fraction of a frame: the next one goes on from there without a jolt.</summary>
    double turnEnd;

    public WheelSpinState State { get; private set; }

    /// <summary>The slot under the lantern, with fractions: 2.5 is the line between slots 2 and 3.</summary>
    public float SlotOnTop => ((Node.Rotation + container.Node.Rotation) % 360 + 360) % 360 / SlotAngle;

    static int Result => SpinModule.Instance.m_SpinResult;

    protected override void OnCreated()
    {
        container = this.Part<WheelContainerAnimation>("RewardContentGroup");
        light = this.Part("Light");
        (rings, vague, wedges) = (container.Part("Rings"), container.Part("vague"), container.Part("Wedges"));
        slots = new UISpinItem[SpinModule.SlotCount];
        for (var i = 0; i < slots.Length; i++)
        {
            slots[i] = container.Part<UISpinItem>($"Reward{i + 1}");
            slots[i].Node.Rotation = wedges.Children[i].Rotation = -i * SlotAngle;
        }
    }

    /// <summary>Shows the current reel as the last spin has left it.</summary>
    public void Init()
    {
        ForceStop();
        container.Node.Rotation = GameMain.App.SpinMgr.LastStopWheelAngle;
        RefreshSpinItemList();
    }

    public void RefreshSpinItemList()
    {
        foreach (var (i, prize) in (SpinModule.Instance.GetSpinArray() ?? []).Take(slots.Length).Index())
        {
            slots[i].SetData(prize, i);
            slots[i].ChangeContent();
        }
        PaintWedges();
    }

    public UISpinItem? GetSpinItem(SpinRewardType kind) => Array.Find(slots, slot => slot.RewardType == kind);

    /// <summary>Turns until the module has a result, and lands on it. False as soon as the result is an error.</summary>
    public async Task<bool> Spin(bool fast)
    {
        var start = turnEnd = Time.Now;
        (speedFactor, light.Active, State) = (fast ? FastSpinSpeedFactor : 1, false, WheelSpinState.FirstSpin);
        MatchBlurEffect(WheelBlurState.FadeIn);
        await Turn(AccelerateTime, Ease.SineIn);

        State = WheelSpinState.MidSpin;
        MatchBlurEffect(WheelBlurState.FullBlur);
        for (var turns = 0; Result < 0 || turns < InnerSpinCount || turnEnd - start < MinimumSpinTime; turns++)
        {
            if (Result == SpinModule.Error)
                return false;
            await Turn(InnerSpinLength, Ease.Linear);
        }

        State = WheelSpinState.PreEnd;
        MatchBlurEffect(WheelBlurState.FadeOut);
        var landing = container.Land(Result, speedFactor, turnEnd);
        await Turn(FinalSpinLength, Ease.CubicOut);
        Node.Rotation = 0;
        await landing;
        (State, light.Active) = (WheelSpinState.End, true);
        MatchBlurEffect(WheelBlurState.None);
        return true;
    }

    public void ForceStop()
    {
        (Node.Rotation, light.Active, State) = (0, false, WheelSpinState.PreSpin);
        MatchBlurEffect(WheelBlurState.None);
    }

    async Task Turn(float seconds, Ease ease)
    {
        var from = turnEnd;
        turnEnd += seconds * speedFactor;
        while (Time.Now < turnEnd && Result != SpinModule.Error)
        {
            Node.Rotation = -360 * ease.At((float)((Time.Now - from) / (turnEnd - from)));
            await Wait.Frame;
        }
    }

    void MatchBlurEffect(WheelBlurState state)
    {
        blurState = state;
        if (state is WheelBlurState.None or WheelBlurState.FullBlur)
            Blur(state == WheelBlurState.None ? 0 : 1);
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (blurState is WheelBlurState.FadeIn or WheelBlurState.FadeOut)
            Blur(Math.Clamp(blur + seconds / speedFactor / (blurState == WheelBlurState.FadeIn ? BlurComes : -BlurGoes), 0, 1));
        var onTop = (int)MathF.Round(SlotOnTop) % slots.Length;
        if (onTop == lit)
            return;
        lit = onTop;
        PaintWedges();
    }

    // Large turned pictures are dear without a GPU, so the wedges and the blur's streaks never show together. Between them the
    // wedges melt into plain rings, which look the same at any angle and therefore stand upright.
    void Blur(float share)
    {
        blur = share;
        var melted = Math.Clamp((share - MeltsFrom) / (StreaksFrom - MeltsFrom), 0, 1);
        var streaks = Math.Clamp((share - StreaksFrom) / (1 - StreaksFrom), 0, 1);
        wedges.Active = melted < 1;
        (rings.Active, rings.Alpha, rings.Rotation) = (melted > 0 && streaks < 1, melted, -Node.Rotation - container.Node.Rotation);
        (vague.Active, vague.Alpha) = (streaks > 0, streaks);
        foreach (var slot in slots)
            slot.Vague(melted);
    }

    void PaintWedges()
    {
        for (var i = 0; i < slots.Length; i++)
        {
            var look = i == lit ? "UISpinAtlas#slot-lit"
                : slots[i].RewardType is SpinRewardType.Visit or SpinRewardType.Steal ? "UISpinAtlas#slot-purple"
                : i % 2 == 0 ? "UISpinAtlas#slot-cream"
                : "UISpinAtlas#slot-honey";
            if (wedges.Children[i].Get<Image>() is { } wedge && wedge.Source != look)
                wedge.Source = look;
        }
    }
}

/// <summary>A way to land.</summary>
/// <param name="Angle">Degrees that the slots still have to go.</param>
/// <param name="Speed">Seconds that they take for it; no less than the body's last turn.</param>
public sealed record WheelStop(int Angle, float Speed, Ease Ease);

/// <summary>Carries the slots. Behind the blur it jumps to some way before the result, and then creeps into its place.</summary>
public sealed class WheelContainerAnimation : Component
{
    const int NormalStopPercent = 80;

    /// <summary>The end of an ease is too slow to be seen: the wheel would seem to stand before it has landed.</summary>
    const float EaseUsed = 0.88f;

    // With the body's last turn each begins as fast as the wheel has run.
    static readonly WheelStop normal = new(684, 2.6f, Ease.CubicOut), slow = new(1008, 4, Ease.CubicOut);

    /// <param name="start">The moment at which the landing has begun.</param>
    public async Task Land(int slot, float speedFactor, double start)
    {
        var (manager, isFast) = (GameMain.App.SpinMgr, speedFactor < 1);
        var stop = Stage.Random.Next(100) < NormalStopPercent ? normal : slow;
        var end = manager.LastStopWheelAngle = slot * WheelComponent.SlotAngle;
        AudioManager.StopAllSound();
        if (stop == normal)
            manager.PlaySoundStop(isFast);
        else
            manager.PlaySoundEnd5b(isFast);
        for (float share; (share = (float)(Time.Now - start) / (stop.Speed * speedFactor)) < 1; await Wait.Frame)
            Node.Rotation = end + stop.Angle * (1 - stop.Ease.At(share * EaseUsed) / stop.Ease.At(EaseUsed));
        Node.Rotation = end;
    }
}
