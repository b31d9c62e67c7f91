namespace Dwellory;

/// <summary>The player's two audio switches. They live in the save.</summary>
public sealed class CommonSetModel : Manager<CommonSetModel>
{
    public bool MusicClose
    {
        get => Save.MusicClose;
        set => AudioManager.MusicClose = Save.MusicClose = value;
    }

    public bool SoundClose
    {
        get => Save.SoundEffectClose;
        set => AudioManager.SoundClose = Save.SoundEffectClose = value;
    }

    /// <summary>Brings the sound into line with the save.</summary>
    public void Init()
    {
        AudioManager.MusicClose = MusicClose;
        AudioManager.SoundClose = SoundClose;
    }

    static StorageCook Save => StorageManager.Instance.GetStorage<StorageCook>()!;
}
