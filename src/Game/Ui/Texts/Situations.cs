namespace Dwellory;

/// <summary>Tells what is so with the player now. Texts and rows that would be untrue then name it where they stand.</summary>
public static class Situations
{
    public static bool IsSo(Situation situation) => UserDataMoudule.IsReady && GameMain.App is not null && situation switch
    {
        Situation.None => false,
        Situation.TreeAsleep => !FriendTreeModule.Instance.IsAwake,
        Situation.TreeFullyGrown => FriendTreeModule.Instance.IsFullyGrown,
        Situation.FreeCooking => EnergyModel.Instance.IsEnergyUnlimited(),
        Situation.EnergyFull => EnergyModel.Instance.IsEnergyFull(),
        Situation.FreeLevel => GameStaticMemberManager.Instance.IsFreeLevel,
        Situation.NoStreak => WinStreakActivityModel.Instance is var streak && streak.IsActivityOpened() && streak.GetWinLevelContinuousAmount() == 0,
        Situation.PurpleComplete => GreenbackTreasureModel.Instance.IsPurpleComplete,
        Situation.HutsEarned => BeachPartyActivityModel.Instance.IsEveryHutEarned,
        Situation.InStore => UIManager.Instance.GetOpenWindow<StoreUIController>() is not null,
        Situation.PiggyStays => PiggyBankActivityModel.Instance.IsActivityOpened(),
        Situation.Connected => AccountManager.Instance.HasBindFacebook(),
        Situation.BetTooHigh => SpinModule.Instance is { IsGuided: false } wheel && !wheel.IsEnergyEnough() && wheel.SmallerBet > 0,
        Situation.CannotSave => Stage.Store.CannotWrite,
        _ => throw new ArgumentOutOfRangeException(nameof(situation), situation, null),
    };
}

/// <summary>Lets labels look up their texts anew when something has become so or is so no more.</summary>
sealed class SituationWatch : Component
{
    static readonly Situation[] all = Enum.GetValues<Situation>();

    (long News, long Second) seen;
    int known;

    protected override void OnUpdate(float seconds)
    {
        // Some situations end with their time.
        if (seen == (News.Count, (long)Time.RealNow))
            return;
        seen = (News.Count, (long)Time.RealNow);
        var now = all.Sum(static situation => Situations.IsSo(situation) ? 1 << (int)situation : 0);
        if (now == known)
            return;
        known = now;
        Texts.TellChanged();
    }
}
