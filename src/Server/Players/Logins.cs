using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using Dwellory.Tables;

namespace Dwellory.Server;

/// <summary>One login. Only digests of its tokens are kept.</summary>
sealed record Session(string Token, string RefreshToken, Countdown Life)
{
    public static readonly long Lifetime = (long)TimeSpan.FromDays(30).TotalMilliseconds;

    /// <summary>The end of its life: all that older files know.</summary>
    public long Expires
    {
        init => Life = new(value - Lifetime, Lifetime);
    }
}

/// <summary>What a client gets when it logs in. The lifetime of the token is in milliseconds.</summary>
readonly record struct Tokens(string Token, string RefreshToken, long Lifetime);

/// <summary>Who may speak for which player. A token begins with the player's id, so that its owner is quickly found.</summary>
sealed class Logins(PlayerStore players, TimeProvider clock)
{
    // A player may be logged in on several devices. Beyond this many, the oldest login ends. As many of those are remembered.
    const int MostSessions = 10;

    /// <summary>The player whom a token speaks for, or null when it is unknown or too old.</summary>
    public Player? Find(string? token) => Find(token, session => session.Life.Runs(clock.Now()) ? session.Token : "");

    /// <summary>The player who may renew a login with this token. It never grows old.</summary>
    public Player? FindRenewable(string refreshToken) => Find(refreshToken, session => session.RefreshToken);

    /// <summary>
    /// Logins on other devices have ended the one of this token. Any other unknown token is one of a lost record, or of another server.
    /// </summary>
    public bool HasEnded(string refreshToken) => Find(refreshToken, static session => session.RefreshToken, isOpen: false) is not null;

    public Tokens Open(Player player) => Remember(player, NewToken(player));

    /// <summary>Gives a fresh token for an old login. The right to renew stays as it is: this answer may get lost.</summary>
    public Tokens Renew(Player player, string refreshToken) => Remember(player, refreshToken);

    Tokens Remember(Player player, string refreshToken)
    {
        var tokens = new Tokens(NewToken(player), refreshToken, Session.Lifetime);
        var session = new Session(Digest(tokens.Token), Digest(refreshToken), new(clock.Now(), Session.Lifetime));
        player.Change(() => player.State.Sessions =
            [.. player.State.Sessions.Where(other => other.RefreshToken != session.RefreshToken).TakeLast(2 * MostSessions - 1), session]);
        return tokens;
    }

    Player? Find(string? token, Func<Session, string> tokenOf, bool isOpen = true)
    {
        if (token?.Split('.') is not [var id, _] || !int.TryParse(id, out var playerId) || players.Find(playerId) is not { } player)
            return null;
        var (digest, sessions) = (Digest(token), player.State.Sessions);
        var found = isOpen ? sessions.TakeLast(MostSessions) : sessions.SkipLast(MostSessions);
        return found.Any(session => tokenOf(session) == digest) ? player : null;
    }

    static string NewToken(Player player) => $"{player.Id}.{Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32))}";

    static string Digest(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));
}
