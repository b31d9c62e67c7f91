namespace Dwellory;

/// <summary>Tells what is so with the player now. Texts and rows that would be untrue then name it where they stand.</summary>
public static class Situations
{
    public static bool IsSo(Situation situation) => UserDataMoudule.IsReady && GameMain.App is not null && situation switch
    {
        Situation.None => false,
        Situation.TreeAsleep => !FriendTreeModule.Instance.IsAwake,
        Situation.TreeFullyGrown => FriendTreeModule.Instance.IsFullyGrown,
        Situation.FreeLevel => GameStaticMemberManager.Instance.IsFreeLevel,
        Situation.NoStreak => WinStreakActivityModel.Instance is var streak && streak.IsActivityOpened() && streak.GetWinLevelContinuousAmount() == 0,
        Situation.PurpleComplete => GreenbackTreasureModel.Instance.IsPurpleComplete,
        Situation.InStore => UIManager.Instance.GetOpenWindow<StoreUIController>() is not null,
        Situation.PiggyStays => PiggyBankActivityModel.Instance.IsActivityOpened(),
        Situation.Connected => AccountManager.Instance.HasBindFacebook(),
        _ => throw new ArgumentOutOfRangeException(nameof(situation), situation, null),
    };
}

/// <summary>Lets labels look up their texts anew when something has become so or is so no more.</summary>
sealed class SituationWatch : Component
{
    static readonly Situation[] all = Enum.GetValues<Situation>();

    long news;
    int known;

    protected override void OnUpdate(float seconds)
    {
        if (News.Count == news)
            return;
        news = News.Count;
        var now = all.Sum(static situation => Situations.IsSo(situation) ? 1 << (int)situation : 0);
        if (now == known)
            return;
        known = now;
        Texts.TellChanged();
    }
}
