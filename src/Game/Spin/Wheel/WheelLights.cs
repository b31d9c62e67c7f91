namespace Dwellory;

/// <summary>What lives on the wheel's rim: the bulbs, and the lantern that every slot pushes aside.</summary>
sealed class WheelLights : Component
{
    const float BulbRadius = 272;
    const float Reach = 0.22f; // of a slot: so early the line between two slots touches the lantern's tip
    const float Swing = 17; // degrees
    const float Stiffness = 420, Damping = 13;
    const double ShortestTick = 0.06; // seconds
    const double Cheer = 1.6; // seconds of blinking after a landing

    WheelComponent? wheel;
    Node lantern = null!;
    Node[] bulbs = [];
    float angle, speed;
    int onTop;
    double lastTick, lastTurning;

    public void Watch(WheelComponent watched)
    {
        (wheel, lantern) = (watched, this.Part("Lantern"));
        var sockets = this.Part("Bulbs").Children;
        bulbs = [.. sockets.Select(static socket => socket.Part("On"))];
        for (var i = 0; i < sockets.Count; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) / sockets.Count * MathF.Tau);
            sockets[i].Move(MathF.Round(sin * BulbRadius), MathF.Round(cos * BulbRadius));
        }
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (wheel is null)
            return;
        var isTurning = wheel.State is not (WheelSpinState.PreSpin or WheelSpinState.End);
        if (isTurning)
            lastTurning = Time.Now;
        MoveLantern(wheel.SlotOnTop, isTurning, Math.Min(seconds, 1 / 30f));

        var isCheering = wheel.State == WheelSpinState.End && Time.Now - lastTurning < Cheer;
        for (var i = 0; i < bulbs.Length; i++)
            bulbs[i].Alpha = isTurning ? Trail((float)(Time.Now * 3.5 % 1) - i / 5f)
                : isCheering ? ((int)((Time.Now - lastTurning) * 8) + i) % 2
                : 0.8f + 0.2f * MathF.Sin((float)(Time.Now * 2.4 % MathF.Tau) + i * MathF.PI);

        static float Trail(float phase) => 1 - (phase - MathF.Floor(phase));
    }

    void MoveLantern(float slot, bool isTurning, float seconds)
    {
        speed += (-Stiffness * angle - Damping * speed) * seconds;
        angle += speed * seconds;

        // The slots come from the left, their numbers falling: the next line is this far away.
        var ahead = (slot + 0.5f) % 1;
        var now = (int)(slot + 0.5f) % SpinModule.SlotCount;
        var hasPassed = isTurning && now != onTop;
        onTop = now;
        var pushed = hasPassed ? Swing : isTurning && ahead < Reach ? Swing * (1 - ahead / Reach) : float.MinValue;
        if (pushed > angle)
            (angle, speed) = (pushed, 0);
        lantern.Rotation = MathF.Abs(angle) < 0.05f ? 0 : angle;

        // While it runs, the wheel has a sound of its own.
        if (!hasPassed || wheel!.State != WheelSpinState.PreEnd || Time.Now - lastTick < ShortestTick)
            return;
        lastTick = Time.Now;
        AudioManager.PlaySound("sfx_spin_tick", pitch: now % 2 == 0 ? 1 : 0.9f);
    }
}
