using static TorvikSDK.Network.API.Route;

namespace TorvikSDK.Network.API;

/// <summary>What the server knows about a player.</summary>
static class PersonasAPIConfig
{
    public static readonly Route[] Routes =
    [
        new("CGetPersonas",              GET,  "/api/personas"),
    ];
}
