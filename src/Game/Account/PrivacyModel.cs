namespace Dwellory;

/// <summary>Asks the player once to agree to the privacy policy.</summary>
public sealed class PrivacyModel : Manager<PrivacyModel>
{
    const string Consent = "GDPR"; // that it is there counts, not its value

    public bool ShouldShowPrivacy() => !Stage.Store.Has(Consent);

    /// <summary>Opens the question when it is still open. The answer comes as "PRIVACY_ACCEPTED".</summary>
    public void TryToShowPrivacy()
    {
        if (!ShouldShowPrivacy())
            return;
        var window = BuiltInResources.Load<Template>("Export/UI/PrivacyPolicy/PrivacyPolicy")?.Create(UIRoot.Instance.mRoot)
            ?? throw new InvalidOperationException("The installation lacks the question about the privacy policy. Install the game again.");
        window.Add<PrivacyPolicyController>();
    }

    public void SetPrivacyAgreed(bool agreed)
    {
        Stage.Store.Set(Consent, 1);
        Stage.Store.Flush();
    }
}
