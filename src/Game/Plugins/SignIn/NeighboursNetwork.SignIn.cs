using System.Text.Json;

namespace Dwellory;

/// <summary>What the <see cref="FacebookSDKPlugin"/> needs of a social network. Its answers may come on any thread.</summary>
public interface ISocialSignIn : ISocialNetwork
{
    bool IsInitialized { get; }
    string AppId { get; }

    /// <summary>Null when nobody is signed in.</summary>
    AccessToken? CurrentAccessToken { get; }

    /// <param name="onHideGame">Hears false when a screen of the network covers the game, and true when it has gone.</param>
    void Init(Action done, Action<bool> onHideGame);

    void ActivateApp();
    void LogIn(IReadOnlyList<string> permissions, bool toPublish, Action<SignInResult> answer);
    void SignOut();
    void LogAppEvent(string name, float valueToSum, IReadOnlyDictionary<string, string> parameters);
}

public sealed record AccessToken(string Text, string UserId, DateTime Expires, IReadOnlyList<string> Permissions)
{
    public override string ToString() => $"the token of {UserId}";
}

public sealed record SignInResult(bool Cancelled = false, string? Error = null);

/// <summary>The sign-in: a sheet asks once, and from then on the stored token answers.</summary>
public sealed partial class NeighboursNetwork : ISocialSignIn
{
    const string PermissionsKey = "NeighboursPermissions";

    Action<bool>? onHideGame;

    public bool IsInitialized { get; private set; }
    public string AppId => "neighbours";

    /// <summary>Makes the next sign-in fail with this text.</summary>
    public string? NextSignInError { get; set; }

    public AccessToken? CurrentAccessToken => Token == "" ? null
        : new(Token, DeviceHelper.GetDeviceId(), IsTokenLapsed ? DateTime.MinValue : DateTime.MaxValue, Granted);

    static string[] Granted => Stage.Store.GetString(PermissionsKey).Split(',', StringSplitOptions.RemoveEmptyEntries);

    public void Init(Action done, Action<bool> onHideGame) => Stage.Post(() =>
    {
        (IsInitialized, this.onHideGame) = (true, onHideGame);
        done();
    });

    public void ActivateApp() => DebugUtil.Log("Neighbours: the game has started");

    public void LogIn(IReadOnlyList<string> permissions, bool toPublish, Action<SignInResult> answer)
    {
        (var error, NextSignInError) = (NextSignInError, null);
        if (error is not null)
        {
            Stage.Post(() => answer(new(Error: error)));
            return;
        }
        // The game's own offer has told all that the sheet would, and the player has said yes to it.
        if (UIManager.Instance.GetOpenWindow<FBLoginFirstController>() is not null)
        {
            Stage.Post(() => Answer(isAllowed: true));
            return;
        }
        onHideGame?.Invoke(false);
        SignInSheet.Ask(SignInSheet.With.Neighbours, isAllowed =>
        {
            onHideGame?.Invoke(true);
            Answer(isAllowed);
        });

        void Answer(bool isAllowed)
        {
            if (isAllowed)
            {
                Stage.Store.Set(PermissionsKey, string.Join(',', Token == "" ? permissions : Granted.Union(permissions)));
                SignIn();
            }
            answer(new(Cancelled: !isAllowed));
        }
    }

    public void LogAppEvent(string name, float valueToSum, IReadOnlyDictionary<string, string> parameters) =>
        DebugUtil.Log("Neighbours: {0} {1} {2}", name, valueToSum, string.Join(' ', parameters));

    /// <summary>The network knows no address of the player's, and no name but this.</summary>
    GraphResult DescribePlayer() => new(JsonSerializer.Serialize(new { id = CurrentAccessToken?.UserId, name = "The new neighbour" }));
}
