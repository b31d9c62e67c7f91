namespace Dwellory;

/// <summary>
/// Takes up what the save holds as due: rewards and words, stories, guides. It begins when the player comes home, and goes on
/// whenever the home is quiet.
/// </summary>
public sealed partial class WorldManager
{
    // The player sees for a moment that nothing else goes on.
    const float QuietSeconds = 0.8f;

    // The first screen has nearly faded then, and still catches taps: nobody taps what a popup is about to cover.
    const float FirstLookSeconds = 0.4f;

    Flow? greeting;
    float quietFor;

    static bool HasDue => UIManager.Instance.HasCutOff || Dues.Any || GameMain.App.StoryMgr.HasDue || GameMain.App.WorldGuideMgr.HasDue;

    /// <param name="seconds">The time since the last call.</param>
    public void Update(float seconds)
    {
        quietFor = UIRoot.Instance.IsHomeQuiet && HasDue && greeting is not { IsDone: false } ? quietFor + seconds : 0;
        if (quietFor < QuietSeconds)
            return;
        quietFor = 0;
        if (UIManager.Instance.HasCutOff)
            UIManager.Instance.GoOnAtHome();
        else if (Dues.Any)
            greeting = UIRoot.Instance.Run(static () => Dues.TellAll(isHomecoming: false));
        else
            _ = GameMain.App.StoryMgr.CheckResume() || GameMain.App.WorldGuideMgr.CheckResume(isQuiet: true);
    }

    /// <summary>Notes something as due and tells it at once.</summary>
    public void TellNow(Due due)
    {
        Dues.Add(due);
        if (greeting is not { IsDone: false })
            greeting = UIRoot.Instance.Run(static () => Dues.TellAll(isHomecoming: false));
    }

    // On the root, so that it outlives the windows that it waits for. It ends when the player leaves.
    void Greet() => greeting = UIRoot.Instance.Run(async () =>
    {
        foreach (var pay in leftovers)
            Guard.Call(pay);
        if (UIManager.Instance.GetUIWindow<UILoginController>() is { Node.Active: true })
            await Wait.Seconds(FirstLookSeconds);
        // The player first says which of two games goes on. The restart that follows greets anew.
        if (StorageManager.Instance.InConflict)
            return;
        await Dues.TellAll(isHomecoming: true);
        foreach (var handOut in pendingRewards)
        {
            var isTaken = false;
            if (handOut(() => isTaken = true))
                await Wait.Until(() => isTaken);
        }
        await Check();
    });
}
