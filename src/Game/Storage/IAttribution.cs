namespace TorvikSDK;

/// <summary>What the save takes from the service that knows which advertisement or invitation brought an installation.</summary>
public interface IAttribution
{
    string GetTrackeeID();
    string GetIdfa();
    string GetInviteCode();

    /// <summary>Null until the service has answered.</summary>
    AttributionData? GetAdjustAttribution();

    void SetSessionParameter(string key, string value);

    /// <summary>Adds a value to everything that is passed on to the advertisers.</summary>
    void SetPartnerParameter(string name, string value);

    void SetPushToken(string token);
}

/// <param name="Adid">The service's name for the device.</param>
public sealed record AttributionData(string TrackerName, string TrackerToken, string Network, string Campaign, string AdGroup, string Creative,
    string ClickLabel, string Adid);
