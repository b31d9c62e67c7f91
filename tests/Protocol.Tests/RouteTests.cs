/*
 * Checks the table that leads from a request's name to its path and method, and that both the
 * request and its reply are known message types.
 */
using TorvikSDK.Network.API;

namespace Dwellory.Protocol.Tests;

public class RouteTests
{
    [Fact]
    public void Every_request_has_one_road_and_an_answer()
    {
        var routes = APIConfig.APIEntries;

        Assert.Equal(76, routes.Count);
        // Two requests may share a path as long as their methods differ.
        Assert.Equal(76, routes.Values.DistinctBy(route => (route.uri, route.method)).Count());
        Assert.All(routes.Keys, request =>
        {
            Assert.NotNull(MessageTypes.Find(request));
            Assert.NotNull(MessageTypes.Find(MessageTypes.ReplyOf(request)));
        });
        Assert.Equal(new APIEntry("/api/profile", "PUT", gzip: true), routes["CUpdateProfile"]);
        Assert.Equal(new APIEntry("/client_config", "GET", "http", ignoreAuth: true), routes["CGetConfig"]);
    }

    /// <summary>
    /// An unknown loader name does not fail but still gives 48 routes.
    /// </summary>
    [Theory]
    [InlineData("QzrAPIConfig", 75)]
    [InlineData("NoSuchConfig", 48)]
    public void A_named_loader_runs_alone(string className, int routes) => Assert.Equal(routes, APIConfig.Load(className).Count);
}
