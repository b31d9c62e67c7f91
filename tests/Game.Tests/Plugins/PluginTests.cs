/*
 * Checks how plug-ins are configured and started, and how records are read from lists of strings.
 * The first test writes a configuration file, reads it back through PluginsInfoManager, and
 * follows the weights and price floors into AdConfig. The second starts the SDK with plug-ins of
 * which two fail, and looks at what is there afterwards. The last needs no configuration, as it
 * calls the decoders directly.
 */
using Game.Tests.Assets;

namespace Game.Tests.Plugins;

public sealed class PluginTests : InstalledGame
{
    [Fact]
    public void The_configuration_switches_plug_ins_on_and_gives_the_networks_their_first_weights()
    {
        TestLog.Expect("is damaged");
        ConfigurationController.Instance = new() { PluginsConfigKey = "sixteen letters!" };
        Directory.CreateDirectory(FilePathTools.BuiltInPath);
        // No file has been written yet, and a missing one gives null instead of an exception.
        Assert.Null(PluginsInfoManager.LoadPluginConfig(autoDecrypt: true));

        PluginsInfoManager.SaveToResourceJson(new PluginConfigInfo
        {
            m_Map =
            {
                ["Adjust"] = new AdjustConfigInfo { appToken = "token", events = [new("login", "abc")] },
                ["Firebase"] = new FirebaseConfigInfo(), // no plug-in has this name
                ["AppLovin"] = new AppLovinConfigInfo { interstitialWeight = 50, AndroidInterstitialPlacementsWithEcpmFloor = [new("a", "x"), new("b", "1,000.5")] },
                ["MAX"] = new MAXConfigInfo { adsWeight = 100 },
            },
        });
        // The manager is asked for after the file is saved, since it takes its map from there.
        var plugins = PluginsInfoManager.Instance;
        Assert.Equal(["Adjust", "AppLovin", "MAX"], plugins.m_ConfigInfo.m_Map.Keys);
        var adjust = plugins.GetPluginConfig<AdjustConfigInfo>("Adjust")!;
        Assert.Equal(("token", "abc", ""), (adjust.appToken, adjust.GetValue("login"), adjust.GetValue("logout")));

        // A stored text that can't be read must not stop the start: the weight of 50 then comes
        // from the plug-in configuration.
        Stage.Store.Set("ad/globalinterstitial", "damaged");
        var weights = Nuvlet.AdConfig.Instance;
        Assert.Empty(weights.AdWeight);
        // The floor "x" is no number and becomes 0, while "1,000.5" is read with its comma as a
        // thousands separator.
        Assert.Equal((50, 0, 1000.5f), (weights.InterstitialWeight["AppLovin"], weights.GetEcpmFloorByAdPlacementID("a"), weights.GetEcpmFloorByAdPlacementID("b")));
        weights.UpdateInterstitialConfig(new() { ["Admob"] = 3, ["AdColony"] = 0 });
        // An update without one positive weight is ignored as a whole, so Admob stays. In the
        // update before it, AdColony was left out for its 0.
        weights.UpdateInterstitialConfig(new() { ["IronSource"] = -1 });
        weights.ReloadConfigs();
        Assert.Equal(["Admob"], weights.InterstitialWeight.Keys);

        // This key is as long as the first, so the load fails because of its value and not its
        // length.
        ConfigurationController.Instance = new() { PluginsConfigKey = "another 16 bytes" };
        Assert.Null(PluginsInfoManager.LoadPluginConfig(autoDecrypt: true)); // the game starts without them
    }

    [Fact]
    public void A_plug_in_that_fails_to_start_keeps_no_other_from_starting()
    {
        TestLog.Expect("Attribution failed to start"); // its built-in object is not installed
        TestLog.Expect("Ads failed to start");
        // FaceBook is set after the two that fail, and its login service must be there all the
        // same.
        var plugins = PluginsInfoManager.Instance.m_ConfigInfo.m_Map;
        (plugins["Adjust"], plugins["MAX"], plugins["FaceBook"]) = (new AdjustConfigInfo(), new MAXConfigInfo(), new FacebookConfigInfo());

        var sdk = SDK.GetInstance();
        sdk.Initialize(isLowPowerDevice: false);
        Assert.Equal((true, false, true), (sdk.adjustPlugin is not null, sdk.dataProvider is not null, sdk.loginService is not null));
        // The ads manager exists although its start failed; it answers false and must not call
        // back.
        Assert.False(sdk.m_AdsManager!.PlayReward(static _ => Assert.Fail("Nothing has played."), null));
        Assert.NotNull(Stage.Root.GetInTree<IAPManager>());
    }

    [Fact]
    public void Users_and_products_are_read_from_the_parts_of_messages()
    {
        // Reading begins at index 1, so the "?" is skipped. In the permissions the "x" is left out
        // and the numbers stay.
        var user = UserInfo.Decode(["?", "7", "Ada", "token", "ada@example.org", "2", "1,2,x"], 1)!;
        Assert.Equal(("7", 2), (user.userId, user.status));
        Assert.Equal([1, 2], user.userPermissions!);
        // Parts missing at the end give null rather than an error.
        Assert.Null(UserInfo.Decode(["7"], 0)!.userPermissions);

        var cake = new ProductInfo { productId = "cake", price = 99, title = "Cake", description = "Sweet" };
        // Products are read one after the other until too few parts remain; the lone "rest" is
        // dropped.
        Assert.Equal([cake, cake], ProductInfo.DecodeMany([.. cake.Encode(), .. cake.Encode(), "rest"], 0));
    }
}
