namespace TorvikSDK.Network.API;

/// <summary>One row of a route table: the class name of a request and its road.</summary>
sealed record Route(string Request, APIEntry Entry)
{
    public const string GET = "GET", POST = "POST", PUT = "PUT";

    public Route(string request, string method, string uri, string scheme = "https", int timeout = 10, bool gzip = false,
        bool ignoreAuth = false)
        : this(request, new APIEntry(uri, method, scheme, timeout, gzip, ignoreAuth)) { }
}
