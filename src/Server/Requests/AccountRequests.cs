/*
 * Logs players in, connects them with their outside accounts and answers the few questions that
 * need no player. AddTo registers the handlers: those that take only the request serve a caller
 * who isn't logged in yet, the others are given the player. Login picks one way by the first
 * filled field of the request, and each way ends in a player with tokens or in a refusal. Except
 * for a renewal, which rests on an earlier login, each way in rests on IsProven, the check of a
 * device id against the shared secret.
 */
using System.Security.Cryptography;
using System.Text;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>Logging in, and what may be asked before that.</summary>
sealed class AccountRequests(PlayerStore players, Logins logins, Economy economy, Pages pages, TimeProvider clock, string secret)
{
    /// <summary>
    /// Counted in characters. LogInDevice compares it with the whole id, DeviceOf with the place of
    /// the colon, which is the length of the id before it, so both allow the same ids.
    /// </summary>
    const int LongestDeviceId = 256;

    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CLogin, SLogin>(Login);
        dispatcher.Answer<CGetConfig, SGetConfig>(GetConfig);
        // Events are answered but not kept.
        dispatcher.Answer<CSendEvents, SSendEvents>(_ => new SSendEvents());
        dispatcher.Answer<CHeartBeat, SHeartBeat>((_, _) => new SHeartBeat { Timestamp = (ulong)clock.Now() });
        dispatcher.Answer<CGetPersonas, SGetPersonas>((player, _) =>
            new SGetPersonas { Personas = new Personas { PlayerId = (ulong)player.Id } });
        dispatcher.Answer<CBindFacebook, SBindFacebook>(BindSocial);
        dispatcher.Answer<CUnbindFacebook, SUnbindFacebook>(UnbindSocial);
        dispatcher.Answer<CBindApple, SBindApple>(BindSystemAccount);
        dispatcher.Answer<CUnbindApple, SUnbindApple>(UnbindSystemAccount);
        dispatcher.Answer<CBindEmail, SBindEmail>((_, _) => throw NoEmail());
    }

    SLogin Login(CLogin request)
    {
        // The order decides when several fields are filled: a request with a refresh token and a
        // device id is a renewal. Either system account field leads to the third way, but only the
        // identity token is read there, so a request with nothing but an authorization code is
        // refused.
        var (player, tokens) = request switch
        {
            { RefreshToken.Length: > 0 } => Renew(request.RefreshToken),
            { FacebookToken.Length: > 0 } => LogInConnected(DeviceOf(request.FacebookToken) ?? throw NoFacebook(), Connect),
            { AppleIdentityToken.Length: > 0 } or { AppleAuthorizationCode.Length: > 0 } =>
                LogInConnected(DeviceOf(request.AppleIdentityToken) ?? throw NoApple(), ConnectSystemAccount),
            { Email.Length: > 0 } => throw NoEmail(),
            _ => LogInDevice(request),
        };
        return new SLogin
        {
            PlayerId = (ulong)player.Id,
            Token = tokens.Token,
            RefreshToken = tokens.RefreshToken,
            Expire = (ulong)tokens.Lifetime,
            Timestamp = (ulong)clock.Now(),
            FacebookId = player.State.SocialId,
            AppleAccountId = player.State.SystemAccountId,
        };
    }

    (Player, Tokens) Renew(string refreshToken)
    {
        if (logins.FindRenewable(refreshToken) is { } player)
            return (player, logins.Renew(player, refreshToken));
        // The client takes the first error for "logged in on another device". Whoever is unknown here just logs in again.
        throw logins.HasEnded(refreshToken)
            ? new RequestRefused(ErrorCode.RefreshTokenExpireError, "refresh token expired")
            : new RequestRefused(ErrorCode.TokenExpireError, "unknown login");
    }

    (Player, Tokens) LogInDevice(CLogin request)
    {
        // The length is checked first, so that no overlong id is hashed.
        if (request.DeviceId.Length is 0 or > LongestDeviceId)
            throw new RequestRefused(ErrorCode.ParameterError, "no device id");
        if (!IsProven(request.DeviceId, request.Checksum))
            throw new RequestRefused(ErrorCode.ChecksumError, "wrong checksum");
        // OfDevice makes and stores a new player for an id it doesn't know, so the checksum has to
        // be proven before this call. Otherwise any text would leave a player behind.
        var player = players.OfDevice(request.DeviceId, economy.NewPlayer);
        return (player, logins.Open(player));
    }

    /// <summary>Whoever logs in through the neighbours' network or the system's account is connected with it from then on.</summary>
    (Player, Tokens) LogInConnected(string deviceId, Func<Player, string> connect)
    {
        // Callers pass an id that DeviceOf has already proven. Login is registered without a
        // player, so the connection is written within player.Change here, while the bind handlers
        // write straight to the state of the player they were given.
        var player = players.OfDevice(deviceId, economy.NewPlayer);
        player.Change(() => connect(player));
        return (player, logins.Open(player));
    }

    // The answer has no name, so that the home keeps its own.
    SBindFacebook BindSocial(Player player, CBindFacebook request) =>
        (DeviceOf(request.FacebookToken) ?? throw NoFacebook()) == player.State.DeviceId
            ? new SBindFacebook { FacebookId = Connect(player) }
            : throw new RequestRefused(ErrorCode.FacebookAlreadyBindedError, "another player's token");

    static SUnbindFacebook UnbindSocial(Player player, CUnbindFacebook request)
    {
        player.State.SocialId = "";
        return new SUnbindFacebook();
    }

    /// <summary>
    /// The id is the player's own number as text, "100001" for player 100001, so connecting again
    /// gives the same one. The assignment is also the result, which LogInConnected and BindSocial
    /// use.
    /// </summary>
    static string Connect(Player player) => player.State.SocialId = $"{player.Id}";

    /// <summary>
    /// The token must speak for the device of the player who asks. One that is proven but names
    /// another device is refused as already bound, and one that isn't proven as expired.
    /// </summary>
    SBindApple BindSystemAccount(Player player, CBindApple request) =>
        (DeviceOf(request.AppleIdentityToken) ?? throw NoApple()) == player.State.DeviceId
            ? new SBindApple { AppleAccountId = ConnectSystemAccount(player) }
            : throw new RequestRefused(ErrorCode.AppleIdAlreadyBindedError, "another player's token");

    static SUnbindApple UnbindSystemAccount(Player player, CUnbindApple request)
    {
        player.State.SystemAccountId = "";
        return new SUnbindApple();
    }

    static string ConnectSystemAccount(Player player) => player.State.SystemAccountId = $"{player.Id}";

    /// <summary>The device that a token "{device id}:{checksum}" speaks for, or null. It proves what a device login proves.</summary>
    string? DeviceOf(string token) =>
        token.LastIndexOf(':') is > 0 and <= LongestDeviceId and var colon && IsProven(token[..colon], token[(colon + 1)..])
            ? token[..colon]
            : null;

    /// <summary>
    /// The proof is the SHA-1 of the id followed by the secret, as 40 lower-case hex digits; the
    /// same digits in upper case fail. The comparison takes equally long wherever the first
    /// difference is. DeviceOf cuts a token at its last colon, so an id may hold colons itself:
    /// "a:b:c" is read as the id "a:b" with the checksum "c".
    /// </summary>
    bool IsProven(string deviceId, string checksum) => CryptographicOperations.FixedTimeEquals(
        Encoding.UTF8.GetBytes(Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(deviceId + secret)))),
        Encoding.UTF8.GetBytes(checksum));

    /// <summary>
    /// Asked without a player, so a document can't depend on who wants it.
    /// </summary>
    SGetConfig GetConfig(CGetConfig request) => new() { Config = new ClientConfig { Json = DocumentOf(request.Route) } };

    /// <summary>The documents that the game asks for by name; any other name stands for an empty one.</summary>
    string DocumentOf(string route) => route switch
    {
        "minSupportAppVer" => """{"google":0}""",
        "crossPromo" => $$"""
            {"popUpLevel":1,"cooldownMinutes":1440,"maxPopTimes":1,"apps":[{
              "priority":1,"appName":"Veraz paints the hill","appId":"veraz","platforms":[3],"minLevel":1000030,
              "iconURL":"{{pages.PictureOf("promo_veraz")}}","url":"{{pages.AddressOf("veraz")}}","imp_url":"{{pages.AddressOf("veraz")}}?seen"}]}
            """,
        _ => "{}",
    };

    /// <summary>
    /// These only build the refusal; the caller throws it, so that they fit behind ?? and into the
    /// arms of a switch.
    /// </summary>
    static RequestRefused NoFacebook() => new(ErrorCode.FacebookAuthExpireError, "no valid token");
    static RequestRefused NoApple() => new(ErrorCode.AppleIdAuthExpireError, "no valid token");
    static RequestRefused NoEmail() => new(ErrorCode.ParameterError, "no e-mail accounts here");
}
