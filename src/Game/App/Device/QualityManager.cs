namespace TorvikSDK;

/// <summary>Decides once, at the start, how much the computer can show.</summary>
public static class QualityManager
{
    const int LeastMemory = 1200; // MB

    /// <summary>The computer is weak: coarse atlases, 30 frames a second.</summary>
    public static bool IsSDTexture { get; private set; }

    [NotUsed] public static bool IsLowPowerDevice() => IsSDTexture;

    public static void MatchQuality()
    {
        // A computer that doesn't tell its memory counts as strong enough.
        IsSDTexture = DeviceHelper.GetTotalMemory() is > 0 and < LeastMemory;
        Time.FrameRate = IsSDTexture ? 30 : 60;
        ResourcesManager.Instance.UseSDAtlas(IsSDTexture);
    }
}
