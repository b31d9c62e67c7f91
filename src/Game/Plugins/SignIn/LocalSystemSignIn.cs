namespace Nuvlet;

/// <summary>What the <see cref="AppleSignInPlugin"/> needs of a system's sign-in. Its answers come inside <see cref="Update"/>.</summary>
public interface ISystemSignIn
{
    bool IsSupported { get; }

    /// <summary>Answers null when the state can't be told.</summary>
    void GetCredentialState(string userId, Action<CredentialState?> answer);

    /// <summary>Signs in without a question, if the player has done so before.</summary>
    void QuickLogin(Action<Credential> success, Action<SystemSignInError> failure);

    /// <summary>Asks the player, also for name and e-mail.</summary>
    void Login(Action<Credential> success, Action<SystemSignInError> failure);

    void Update();
}

public enum CredentialState { Revoked, Authorized, NotFound, Transferred }

public record Credential(string User)
{
    public sealed override string ToString() => $"the credential of {User}";
}

public sealed record AccountCredential(string User, string? FullName, string? Email, string IdentityToken, string AuthorizationCode)
    : Credential(User);

public sealed record SystemSignInError(int Code, string Text)
{
    public const int Unknown = 1000, Cancelled = 1001;
}

/// <summary>Stands in for a system's sign-in: its proof is that of a device login.</summary>
public sealed class LocalSystemSignIn : Manager<LocalSystemSignIn>, ISystemSignIn
{
    readonly Queue<Action> answers = [];

    public bool IsSupported => true;
    public CredentialState? State { get; set; } = CredentialState.Authorized;

    /// <summary>Makes the next sign-in with a question fail.</summary>
    public SystemSignInError? NextError { get; set; }

    static AccountCredential Own => new(LocalIds.Kept("SystemUserId"), null, null, NeighboursNetwork.DeviceToken, "local");

    public void GetCredentialState(string userId, Action<CredentialState?> answer) => answers.Enqueue(() => answer(State));

    public void QuickLogin(Action<Credential> success, Action<SystemSignInError> failure) => answers.Enqueue(() =>
    {
        if (Stage.Store.Has(AppleSignInPlugin.AppleUserIdKey))
            success(Own);
        else
            failure(new(SystemSignInError.Unknown, "nobody has signed in here"));
    });

    public void Login(Action<Credential> success, Action<SystemSignInError> failure)
    {
        (var error, NextError) = (NextError, null);
        if (error is not null)
            answers.Enqueue(() => failure(error));
        else
            SignInSheet.Ask(SignInSheet.With.Computer, isAllowed =>
                answers.Enqueue(isAllowed ? () => success(Own) : () => failure(new(SystemSignInError.Cancelled, "user canceled"))));
    }

    public void Update()
    {
        for (var left = answers.Count; left > 0; left--)
            answers.Dequeue()();
    }
}
