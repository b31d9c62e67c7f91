namespace Dwellory;

/// <summary>The question about the privacy policy. It lies above everything else and goes only with a yes.</summary>
public sealed class PrivacyPolicyController : Component
{
    const int TopOrder = 32767;

    protected override void OnCreated()
    {
        this.Part<Canvas>("").Order = TopOrder;
        Node.GetOrAdd<StillBehind>();
        this.Bind("PrivacyPolicy/UI/AgreeButton", Accept);

        var address = ConfigurationController.Instance.PrivacyPolicyURL;
        var policy = this.Bind("PrivacyPolicy/UI/BtnPrivacyPolicy", () => Machine.OpenPage(address));
        policy.Node.Active = address != "";
    }

    protected override void OnStarted() => DIZE.SendGameEvent(GameEventType.GameEventPrivacyPop);

    void Accept()
    {
        DIZE.SendGameEvent(GameEventType.GameEventPrivacyAccept);
        EventDispatcher.Instance.DispatchEvent(new PrivacyAcceptedEvent());
        this.Part<Canvas>("").TakesTouches = false;
        Run(Leave);
    }

    async Task Leave()
    {
        await this.Part<Animator>("").Play("disappear");
        Node.Destroy();
    }
}

/// <summary>The player has agreed to the privacy policy.</summary>
public sealed class PrivacyAcceptedEvent() : BaseEvent("PRIVACY_ACCEPTED");

public sealed class PrivacyRefusedEvent() : BaseEvent("PRIVACY_REFUSED");
