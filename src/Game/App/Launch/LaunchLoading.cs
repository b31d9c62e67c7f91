/*
 * Runs the launch sequence behind a progress bar and ends in the login scene. OnStarted starts
 * Launch, which awaits bundles, save, tables, privacy, purchases, GameApp, shared atlases and
 * release in turn. Keep that order, as later steps use what earlier ones have read or made. Launch
 * only sets targets through Reach, while OnUpdate moves the shown value after them each frame; the
 * two meet at the end, where Launch waits for the full bar.
 */
namespace Dwellory;

/// <summary>Brings the game from its start to the login while the bar fills. Leaving the screen ends what still runs.</summary>
public sealed class LaunchLoading : Component
{
    static readonly string[] sharedAtlases = ["CommonIconsAtlas", "CommonWorldAtlas", "UISpinAtlas", "AreaFinishAtlas",
        "UICandyMakerAtlas"];

    readonly LaunchProgress progress = new();
    Slider? bar;
    Node? lights;

    protected override void OnStarted()
    {
        bar = Node.Get<Slider>("LoadingGroup/Slider");
        lights = Node.Find("Hill/Lights");
        SetLoadingPrecentage(0);
        Node.GetOrAdd<QuitQuestion>();
        Run(RunningGame.Current.Launch ?? Launch);
    }

    protected override void OnUpdate(float seconds)
    {
        progress.Step();
        SetLoadingPrecentage(progress.Shown);
    }

    /// <summary>Moves the bar, from 0 to 100. The lanterns and windows on the hill light up with it, one after the other.</summary>
    public void SetLoadingPrecentage(float num)
    {
        // With 4 lights and num 60, share * 4 is 2.4: lights 0 and 1 are at 1, light 2 at 0.4 and
        // light 3 at 0.
        var share = num / 100;
        bar?.Value = share;
        for (var i = 0; i < lights?.Children.Count; i++)
            lights.Children[i].Alpha = Math.Clamp(share * lights.Children.Count - i, 0, 1);
    }

    /// <summary>Each step gets a frame of its own, so that the screen stays alive.</summary>
    async Task Launch()
    {
        AudioManager.StopAllMusic();
        if (!Machine.IsOnline)
            VersionManager.Instance.StartOfflineMode();
        await Wait.EndOfFrame;

        // Null means the bundles are ready. After a trouble the player retries, which runs the
        // whole preparation again, or quits, and the return keeps the later steps from running.
        while (await PrepareBundles() is { } trouble)
            if (!await StartTrouble.Ask(trouble))
            {
                Stage.Quit();
                return;
            }
        ReadSave();
        await Reach(20);
        await ReadTables();
        await Reach(40);
        await AskForPrivacy();
        StartPurchases();
        await Reach(50);
        StartGameApp();
        await Reach(60);
        await LoadSharedAtlases();
        await Reach(70);
        VersionManager.Instance.CheckAppVersion(_ => { });
        await AskForRelease();
        await Reach(75);
        RedPointCenter.Instance.Init();
        await Reach(100);

        // The work may be done before the bar is full: with the target at 100 it climbs 2 a frame,
        // so from 75 it takes 13 frames.
        await Wait.Until(() => progress.IsFull);
        await Wait.EndOfFrame;
        GameMain.InitFinished = true;
        SceneFsm.mInstance.ChangeScene(SceneType.Login);
    }

    /// <summary>
    /// Sets where the bar is heading and waits a single frame, not until the bar gets there.
    /// </summary>
    Wait.Moment Reach(float target)
    {
        progress.Target = target;
        return Wait.Frame;
    }

    /// <summary>Brings the installed bundles to the player's folder. Returns what the disk has against it, if anything.</summary>
    async Task<Exception?> PrepareBundles()
    {
        var versions = VersionManager.Instance;
        // Lack of room comes back as a value, disk and access errors as exceptions; both lead to
        // the question in Launch. Other exceptions pass through and end the launch.
        try
        {
            if (versions.IsNeedPatchVersionAfterOverLayInstall())
            {
                AccountManager.Instance.Clear();
                if (versions.IsFirstInstall())
                    versions.StartProtect();
                await versions.PatchVersionAfterOverLayInstall();
                await Reach(10);
            }
            else
                await versions.CheckInInitialPacketExport(false);
            return versions.LackOfRoom;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error;
        }
    }

    /// <summary>
    /// Drop may empty the whole store, so it has to come before StorageManager sets up the save.
    /// </summary>
    static void ReadSave()
    {
        OutdatedSave.Drop();
        StorageManager.Instance.Init([new StorageCommon(), new StorageCook()]);
    }

    /// <summary>
    /// Config.Common is read outside the try, so a failure there ends the launch. A failure in one
    /// of the later reads is logged, and the loop goes on with the next.
    /// </summary>
    static async Task ReadTables()
    {
        LocalizationManager.Instance.MatchLanguage();
        Config.Common.InitConfigs(); // without the game's constants there is no game
        foreach (var read in (Action[])
                 [
                     Config.Worlds.InitConfigs, Config.Npcs.InitConfigs, AvatarConfig.Init,
                     Config.Maps.InitConfigs,
                     Config.Locales.InitConfigs, () => Config.Decoration.InitConfigs(), Config.Spin.InitConfigs, Config.Stories.InitConfigs,
                     Config.Tasks.InitConfigs, Config.ConvertProfile.InitConfigs,
                     () => TorvikNativeBridge.InitSound("Export/Audios/Sound"), Config.Ads.InitConfigs,
                 ])
        {
            await Wait.Frame;
            try
            {
                read();
            }
            catch (Exception error)
            {
                // A server may send a file that can't be read. The next start would find the same one.
                Log.Error($"A part of the tables is missing: {error.Message}");
            }
        }
    }

    /// <summary>
    /// The listeners are in place before the question shows, so an early answer isn't lost. A
    /// refusal asks again, so only acceptance finishes the wait. The finally removes the listeners
    /// even after an exception.
    /// </summary>
    static async Task AskForPrivacy()
    {
        if (!PrivacyModel.Instance.ShouldShowPrivacy())
            return;
        var accepted = new Signal();
        var answers = new Subscriptions();
        answers.Listen<PrivacyAcceptedEvent>(_ => accepted.Finish());
        answers.Listen<PrivacyRefusedEvent>(static _ => PrivacyModel.Instance.TryToShowPrivacy());
        try
        {
            PrivacyModel.Instance.TryToShowPrivacy();
            await accepted;
            PrivacyModel.Instance.SetPrivacyAgreed(true);
        }
        finally
        {
            answers.Clear();
        }
    }

    static void StartPurchases() =>
        SDK.GetInstance().iapManager.Init([.. Config.Common.ShopConfigs.Select(product => product.Product_Id)], null, null);

    /// <summary>
    /// App is set before Init, so code reached from Init can find it through GameMain.
    /// AnnouncementMgr is null until Init has made it, so the pull comes after.
    /// </summary>
    static void StartGameApp()
    {
        GameMain.App = new GameApp();
        GameMain.App.Init();
        AccountManager.Instance.Init();
        GameMain.App.AnnouncementMgr.PullAnnouncement();
    }

    static async Task LoadSharedAtlases()
    {
        foreach (var atlas in sharedAtlases)
        {
            ResourcesManager.Instance.LoadSpriteAtlasVariant(atlas);
            await Wait.Frame;
        }
    }

    /// <summary>Learns what the current release has. Without an answer the game goes on with what is here.</summary>
    static async Task AskForRelease()
    {
        // Launch may have set offline mode at its top, and PrepareBundles starts protect mode on a
        // first install.
        if (VersionManager.Instance.ProtectMode || VersionManager.Instance.OfflineMode)
            return;
        var result = await Wait.Answer<AssetManager.DownloadResultCode>(answer =>
            AssetManager.Instance.DownloadVersionFile(code => answer(code)));
        if (result != AssetManager.DownloadResultCode.Success)
            DebugUtil.LogError("download version file failed: " + result);
    }
}
