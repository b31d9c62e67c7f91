using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Energy that was sent or asked for, between the player and a friend.</summary>
sealed record GiftRecord(string Id, uint Friend, bool IsFromPlayer, GiftStatus Status, Countdown Time, Countdown AnsweredAt = default)
{
    public bool IsKept(long now) => Math.Min(Time.Since(now), AnsweredAt.Since(now)) <= Friends.KeptFor;
}

/// <summary>The neighbours who are the player's friends, and what they do by themselves: send gifts, ask, and answer asks.</summary>
sealed class Friends(TimeProvider clock)
{
    /// <summary>Friends before any invitation.</summary>
    public const int AtFirst = 8;

    public const long KeptFor = 7 * TimeSpan.MillisecondsPerDay;

    public static uint[] Of(PlayerState state) => [.. Robots.Ids.Take(AtFirst + state.Invitations.Count)];

    public bool IsToday(Countdown time) => time.IsToday(clock.Now());

    public void Add(PlayerState state, uint friend, bool isFromPlayer, GiftStatus status) =>
        state.Gifts.Add(new GiftRecord(Guid.NewGuid().ToString("N"), friend, isFromPlayer, status, new(clock.Now(), KeptFor)));

    /// <summary>Gives the gifts that match a new status, and returns them.</summary>
    public List<GiftRecord> Answer(PlayerState state, Func<GiftRecord, bool> matches, GiftStatus status)
    {
        var answered = state.Gifts.Where(matches).ToList();
        foreach (var gift in answered)
            state.Gifts[state.Gifts.IndexOf(gift)] = gift with { Status = status, AnsweredAt = new(clock.Now(), KeptFor) };
        return answered;
    }

    /// <summary>Brings what friends have done since the last time.</summary>
    public void Act(Player player)
    {
        var (state, now) = (player.State, clock.Now());
        if (state.SocialId == "")
            return;
        foreach (var ask in Answer(state, IsDue, GiftStatus.Helped))
            Add(state, ask.Friend, isFromPlayer: false, GiftStatus.Sent);
        state.Gifts.RemoveAll(gift => !gift.IsKept(now));
        if (state.GiftDay.IsToday(now))
            return;

        state.GiftDay = Countdown.OfDay(now);
        var friends = Of(state);
        player.Random.Shuffle(friends);
        foreach (var friend in friends[1..player.Random.Next(3, 5)])
            Add(state, friend, isFromPlayer: false, GiftStatus.Sent);
        Add(state, friends[0], isFromPlayer: false, GiftStatus.Asked);

        // Each friend takes their own time, from two to nine minutes.
        bool IsDue(GiftRecord gift) =>
            gift is { IsFromPlayer: true, Status: GiftStatus.Asked }
            && gift.Time.Since(now) >= (2 + gift.Friend % 8) * TimeSpan.MillisecondsPerMinute;
    }
}
