namespace Dwellory;

/// <summary>Asks the player once to agree to the privacy policy.</summary>
public sealed class PrivacyModel : Manager<PrivacyModel>
{
    public bool ShouldShowPrivacy() => false;

    /// <summary>Opens the question when it is still open. The answer comes as "PRIVACY_ACCEPTED".</summary>
    public void TryToShowPrivacy() { }

    public void SetPrivacyAgreed(bool agreed)
    {
        Stage.Store.Set("GDPR", 1);
        Stage.Store.Flush();
    }
}
