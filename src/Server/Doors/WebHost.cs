using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Dwellory.Server;

/// <summary>The web server at the doors. It lives inside the game's process and leaves that process's signals and console alone.</summary>
static class WebHost
{
    public static async Task<(WebApplication Host, string Url)> Start(IPEndPoint address, Doorkeeper keeper, Action<WebApplication> addDoors)
    {
        // Else it asks for the working folder, which may have been deleted.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.Services.AddSingleton<IHostLifetime, Guest>();
        builder.Services.AddRoutingCore();
        // Each connection may fill this, whoever speaks on it: more waits at the sender.
        builder.WebHost.UseKestrelCore().UseSockets(static options => options.MaxReadBufferSize = 64 << 10).ConfigureKestrel(options =>
        {
            options.AddServerHeader = false;
            options.Listen(address, door => door.Use(next => visitor => keeper.Receive(visitor, next)));
        });

        var host = builder.Build();
        if (IPAddress.IsLoopback(address.Address)) // other computers may know this one by name
            host.Use(RefuseNames);
        addDoors(host);
        await host.StartAsync();
        var port = new Uri(host.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.Single()).Port;
        var reachable = address.Address.Equals(IPAddress.Any) ? IPAddress.Loopback : address.Address;
        return (host, $"http://{new IPEndPoint(reachable, port)}");
    }

    // A web page can point a name of its own at this computer, but it can't make the browser call the name a number.
    static Task RefuseNames(HttpContext context, RequestDelegate next)
    {
        var host = context.Request.Host.Host;
        if (host == "localhost" || IPAddress.TryParse(host, out _))
            return next(context);
        context.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    sealed class Guest : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
