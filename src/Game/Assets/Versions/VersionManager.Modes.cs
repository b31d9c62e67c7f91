namespace TorvikSDK;

/// <summary>Playing with what is installed: right after the installation, and without a connection.</summary>
public sealed partial class VersionManager
{
    /// <summary>There is no connection; the remote version file isn't asked for.</summary>
    public bool OfflineMode { get; private set; }

    /// <summary>The first start plays with what was installed, so that nothing is fetched before the player has seen the game.</summary>
    public bool ProtectMode { get; private set; }

    public void StartProtect()
    {
        localVersionFile = ReadBuiltIn();
        remoteVersionFile = localVersionFile;
        remoteLoadedAt = appCheckedAt = Time.Now;
        SaveVersionFile();
        ProtectMode = true;
    }

    /// <summary>Allows downloads: the next look at the versions asks the servers.</summary>
    public void EndProtect()
    {
        remoteLoadedAt = appCheckedAt = null;
        OfflineMode = ProtectMode = false;
    }

    /// <summary>Plays without a connection until there is one again.</summary>
    public void StartOfflineMode()
    {
        if (OfflineMode)
            return;
        OfflineMode = true;
        Run(ShouldQuiteOffline);
    }

    async Task ShouldQuiteOffline()
    {
        await Wait.Seconds(10);
        while (!IServerClient.Current.HasNetwork)
            await Wait.Seconds(1);
        OfflineMode = false;
    }
}
