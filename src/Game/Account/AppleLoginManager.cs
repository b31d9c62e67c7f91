/*
 * Supplies the Apple service and its dispatcher to the sign-in flow inherited from SocialLogin,
 * and treats the platform as supported whenever the SDK has that service.
 */
namespace TorvikSDK;

/// <summary>Signing in with Apple, where the system offers it.</summary>
public sealed class AppleLoginManager : SocialLogin<AppleLoginManager>
{
    protected override IUserLogin? Service => SDK.GetInstance().AppleLoginService;
    protected override UserLoginDispatcher Answers => SDK.GetInstance().AppleLoginDispatcher;

    public bool IsCurrentPlatformSupported() => Service != null;

    [NotUsed] public bool CanShowAppleLogin() => !AccountManager.Instance.HasBindApple() && IsCurrentPlatformSupported();
}
