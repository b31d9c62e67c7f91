namespace TorvikSDK.Network.API;

/// <summary>Names of the protocol's HTTP headers. The socket channel sends the request's ones in its address.</summary>
public static class Headers
{
    public const string Type = "x-type";
    public const string Method = "x-method";
    public const string Token = "x-token";
    public const string Gzip = "x-gzip";
    public const string AcceptGzip = "x-accept-gzip";
    public const string Encrypted = "x-encrypted";
    public const string Platform = "x-platform";
    public const string ClientVersionName = "x-client-version-name";
    public const string ClientVersionCode = "x-client-version-code";
    public const string Errno = "x-errno";
    public const string Errmsg = "x-errmsg";
}
