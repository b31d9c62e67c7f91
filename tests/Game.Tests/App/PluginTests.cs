/*
 * Checks two kinds of decoding: plug-in settings that are saved as a resource and read back with a
 * key, and users and products that are cut from the parts of a message. The steps of the first
 * test depend on their order, since every new PluginsInfoManager answers from the key and the
 * saved settings of that moment. The second test works on arrays alone.
 */
using Game.Tests.Assets;

namespace Game.Tests.App;

public sealed class PluginTests : InstalledGame
{
    [Fact]
    public void What_the_makers_write_into_the_configuration_switches_plug_ins_on()
    {
        TestLog.Expect("is damaged");
        ConfigurationController.Instance = new() { PluginsConfigKey = "sixteen letters!" };
        Directory.CreateDirectory(FilePathTools.BuiltInPath);
        Assert.False(new PluginsInfoManager().UsePlugin("Adjust"));

        PluginsInfoManager.SaveToResourceJson(new Dictionary<string, PluginsInfoBase>
        {
            ["Adjust"] = new AdjustConfigInfo { appToken = "token", events = [new("login", "abc")] },
            ["Firebase"] = new FirebaseConfigInfo(), // no plug-in has this name
        });
        var plugins = new PluginsInfoManager();
        Assert.True(plugins.UsePlugin("Adjust"));
        Assert.False(plugins.UsePlugin("Firebase"));
        Assert.False(plugins.UsePlugin("FireBase"));
        var adjust = plugins.GetPluginConfig<AdjustConfigInfo>("Adjust")!;
        Assert.Equal(("token", "abc", ""), (adjust.appToken, adjust.GetValue("login"), adjust.GetValue("logout")));

        // This key is as long as the first, but the settings were saved with the other one.
        // UsePlugin then answers false and doesn't throw.
        ConfigurationController.Instance = new() { PluginsConfigKey = "another 16 bytes" };
        Assert.False(new PluginsInfoManager().UsePlugin("Adjust")); // the game starts without them
    }

    [Fact]
    public void Users_and_products_are_read_from_the_parts_of_messages()
    {
        // Decoding starts at index 1, so "?" is skipped, "7" is the id and "2" the status. The "x"
        // among the permissions is no number and is dropped.
        var user = UserInfo.Decode(["?", "7", "Ada", "token", "ada@example.org", "2", "1,2,x"], 1)!;
        Assert.Equal(("7", 2), (user.userId, user.status));
        Assert.Equal([1, 2], user.userPermissions!);
        Assert.Null(UserInfo.Decode(["7"], 0)!.userPermissions);

        var cake = new ProductInfo { productId = "cake", price = 99, title = "Cake", description = "Sweet" };
        // Decoding ends where the parts left over, here "rest", no longer make up a product.
        Assert.Equal([cake, cake], ProductInfo.DecodeMany([.. cake.Encode(), .. cake.Encode(), "rest"], 0));
    }
}
