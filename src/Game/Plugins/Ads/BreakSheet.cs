namespace Nuvlet;

/// <summary>What plays in place of an ad: a few seconds of our own figures. The game stands still meanwhile.</summary>
public sealed class BreakSheet : Sheet
{
    public const string Template = "UI/UICommon/BreakSheet";

    readonly CoveredGame cover = new();
    Action<AdReport> report = null!;
    Animator scene = null!;
    Slider bar = null!;
    bool isRewarded;
    int tune;

    /// <param name="number">The scenes take turns.</param>
    /// <param name="report">Hears of taps, of the reward and, last and once, that the sheet is hidden.</param>
    public static bool Open(bool isRewarded, int number, Action<AdReport> report)
    {
        if (Open<BreakSheet>(Template) is not { } sheet)
            return false;
        (sheet.isRewarded, sheet.report) = (isRewarded, report);
        sheet.Begin(number);
        return true;
    }

    protected override void OnUpdate(float seconds)
    {
        bar.Value = scene.IsPlaying ? scene.Position / scene.Length(scene.Current!) : 1;
        if (scene.IsPlaying || !Close())
            return;
        if (isRewarded)
            report(AdReport.RewardReceived);
        Hide();
    }

    void Begin(int number)
    {
        var scenes = this.Part("Sheet/Picture/Scenes").Children;
        var shown = scenes[number % scenes.Count];
        foreach (var each in scenes)
            each.Active = each == shown;
        scene = shown.Get<Animator>()!;
        scene.Play(shown.Name);
        bar = this.Part<Slider>("Sheet/Bar");
        this.Part("Sheet/Hint").Active = isRewarded;
        this.Bind("Sheet/Picture", () => report(AdReport.Clicked));
        // Nobody loses a present by a key.
        if (isRewarded)
            Answer("Sheet/close", Hide);
        else
            Decline("Sheet/close", Hide);
        tune = Quenlo.AudioManager.PlaySound("sfx_break_" + shown.Name);
        cover.Set(isGameShown: false);
    }

    void Hide()
    {
        TorvikSDK.Audio.AudioManager.Instance.StopSoundById(tune);
        cover.Set(isGameShown: true);
        report(AdReport.Hidden);
    }
}
