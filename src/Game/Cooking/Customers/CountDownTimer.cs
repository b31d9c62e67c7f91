namespace Dwellory;

/// <summary>Rings whenever more than its interval has passed, and keeps what was too much.</summary>
public sealed class CountDownTimer(float timeout)
{
    float time;

    public bool Tick(float dt)
    {
        time += dt;
        if (time <= timeout)
            return false;
        time -= timeout;
        return true;
    }
}
