namespace Dwellory.Engine;

/// <summary>
/// Chooses with how many pixels a frame is drawn: the window's own as long as the frame rate holds, else fewer, which are
/// stretched. A change makes all pictures anew, so it waits until a window that is being resized stands still, takes many
/// slow frames to step down and more quick ones to step up.
/// </summary>
public sealed class Resolution
{
    const int SlowFrames = 60, QuickFrames = 600;

    /// <summary>Frames after which a window's size counts as chosen.</summary>
    const int StillFrames = 15;

    float windowScale;
    int still, slow, quick;

    /// <summary>Pixels in one interface unit.</summary>
    public float Scale { get; private set; }

    /// <summary>A window of another size gets its own pixels at first.</summary>
    public void Fit(float scale)
    {
        if (windowScale == scale)
            still++;
        else
            (windowScale, still) = (scale, 0);
        if (still == StillFrames || Scale == 0)
            Choose(scale);
    }

    /// <param name="load">The time that drawing took, as a share of the time that a frame has.</param>
    public void Note(float load)
    {
        if (still < StillFrames)
            return;
        var finer = MathF.Min(windowScale, Scale * 2);
        slow = load > 1.2f ? slow + 1 : Math.Max(0, slow - 1);
        quick = load * (finer * finer) / (Scale * Scale) < 0.8f ? quick + 1 : Math.Max(0, quick - 20);
        if (slow >= SlowFrames)
            Choose(MathF.Min(Scale, MathF.Max(1, Scale / 2)));
        else if (quick >= QuickFrames)
            Choose(finer);
    }

    void Choose(float scale) => (Scale, slow, quick) = (scale, 0, 0);
}
