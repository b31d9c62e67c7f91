namespace Game.Tests.App;

/// <summary>The computer of one test: an empty folder, and nothing of what earlier tests have set for the whole process.</summary>
sealed class Computer : IDisposable
{
    static readonly HttpClient usualClient = ResourceServer.Client;
    static readonly string usualContent = FilePathTools.StreamingAssetsPath;

    public Computer()
    {
        Reset();
        Machine.DataFolder = Folder;
        AssetBundle.KeepsAtlases = true;
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("dwellory-test").FullName;

    public void Dispose()
    {
        Reset();
        // A game that was ended in the middle may still be writing there.
        for (var tries = 0; Directory.Exists(Folder); tries++)
            try
            {
                Directory.Delete(Folder, recursive: true);
            }
            catch (IOException) when (tries < 1000)
            {
                Thread.Sleep(10);
            }
    }

    static void Reset()
    {
        Stage.Reset();
        (ResourceServer.Client, FilePathTools.StreamingAssetsPath) = (usualClient, usualContent);
        // Each is read anew from the content.
        (ConfigurationController.Instance, AssetConfigController.Instance, AtlasConfigController.Instance) = (null!, null!, null!);
        DownloadManager.CopyFile = FilePathTools.CopyFile;
        LiveConfig.Forget();
        Machine.IsOnline = true;
        DeviceHelper.ScreenRate = Screen.Width / Screen.Height;
        (DeviceHelper.Connection, DeviceHelper.HasNotch) = (DeviceHelper.NetworkStatus.Wifi, false);
        TorvikNativeBridge.Orientation = TorvikNativeBridge.LandscapeLeft;
        APIManager.NextDoor = null;
        IServerClient.Current = new IServerClient.Offline();
        NotificationManager.Instance.Service = null;
        TableLog.Error = Log.Error;
        (DebugUtil.Sink, DebugUtil.LogEnable) = (null, true);
        Tutorial.IsSkipped = false;
        (IAPUtils.Has_Inited, IAPUtils.DeviceCurrencyCode, IAPUtils.DeviceCurrencySymbol) = (false, "USD", "US$");
    }
}
