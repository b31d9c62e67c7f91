namespace TorvikSDK.Network.API;

/// <summary>
/// How one request travels: path, logical verb, seconds to wait, whether it may be packed, whether it may go without a login.
/// </summary>
public sealed record APIEntry(
    string uri = "/", string method = "POST", string scheme = "https", int timeout = 10, bool gzip = false, bool ignoreAuth = false);
