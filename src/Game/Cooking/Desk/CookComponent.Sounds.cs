namespace Dwellory;

/// <summary>What happens to the sound of a machine at work.</summary>
public enum WorkSound { Start = 1, Stop, Resume, Pause }

public sealed partial class CookComponent
{
    const int Silent = -1;

    int workSoundId = Silent;
    int burntSoundId = Silent;
    string audioWorkSound = "";

    /// <param name="fromAnimComponent">A ladle makes the sound of the pot over which it works; the pot itself is quiet then.</param>
    public void SwitchWorkSound(WorkSound state, bool fromAnimComponent)
    {
        if (!fromAnimComponent && AnimComponent is SpoonAnimComponent)
            return;
        switch (state)
        {
            case WorkSound.Start when workSoundId == Silent && audioWorkSound != "":
                workSoundId = AudioManager.PlaySound(audioWorkSound, loop: true);
                break;
            case WorkSound.Resume when workSoundId != Silent:
                // Nobody could stop the first of two loops any more.
                AudioManager.StopSoundById(workSoundId);
                workSoundId = AudioManager.PlaySound(audioWorkSound, loop: true);
                break;
            case WorkSound.Stop or WorkSound.Pause when workSoundId != Silent:
                AudioManager.StopSoundById(workSoundId);
                if (state == WorkSound.Stop)
                    workSoundId = Silent;
                break;
        }
    }

    /// <param name="clear">False when the sounds shall come back with <see cref="Resume"/>.</param>
    public void ResetSound(bool clear)
    {
        SwitchWorkSound(clear ? WorkSound.Stop : WorkSound.Pause, fromAnimComponent: false);
        if (burntSoundId != Silent)
            AudioManager.StopSoundById(burntSoundId);
        if (clear)
            burntSoundId = Silent;
    }

    void PlayBurntSound()
    {
        if (CookRegionConfig.AudioBurnt != "")
            burntSoundId = AudioManager.PlaySound(CookRegionConfig.AudioBurnt);
    }

    public override void Pause()
    {
        if (!IsUnlock)
            return;
        IsPause = true;
        RefreshUI();
        ResetSound(clear: false);
        HoldClips(true);
        AnimComponent?.Pause();
    }

    public override void Resume()
    {
        if (!IsUnlock)
            return;
        IsPause = false;
        RefreshUI();
        SwitchWorkSound(WorkSound.Resume, fromAnimComponent: false);
        HoldClips(false);
        AnimComponent?.Resume();
    }
}
