using System.Numerics;

namespace Dwellory;

/// <summary>Flies a lent icon along a curve and gives it back when it has arrived.</summary>
public class EffectFly : Component
{
    Vector2 from, to;
    float time, tick;

    /// <summary>The point that bends the curve.</summary>
    public Vector2 ControlPos { get; set; }

    /// <summary>Seconds before the flight.</summary>
    public float Delay { get; set; }

    /// <summary>Seconds that the icon stays at its goal.</summary>
    public float EndDelay { get; set; }

    public string? ArrivalSound { get; set; }

    public void InitData(Vector2 src, Vector2 control, Vector2 dest, float time)
    {
        (from, ControlPos, to, this.time) = (src, control, dest, time);
        (tick, Delay, EndDelay, ArrivalSound) = (0, 0, 0, null);
        Node.PlaceAt(src);
        // Each turns in its own time.
        if (Node.GetInTree<Animator>() is { } turning)
            turning.Speed = 0.7f + 0.8f * Stage.Random.NextSingle();
    }

    public void SetSprite(Sprite? sprite, float scale)
    {
        if (sprite is null || Node.GetInTree<Image>() is not { } image)
            return;
        image.Sprite = sprite;
        image.SetNativeSize();
        image.Node.SetScale(scale);
    }

    /// <summary>Shows on the icon how much it brings, if it has a text.</summary>
    public void SetCount(int count)
    {
        if (Node.GetInTree<Label>() is { } label)
            label.Text = "+" + Utils.FormatNumber(count);
    }

    protected override void OnUpdate(float seconds)
    {
        if (Delay > 0)
            Delay -= seconds;
        else if (tick < time)
            Node.PlaceAt(EffectManager.Bezier((tick += seconds) / time, from, ControlPos, to));
        else if (EndDelay > 0)
            EndDelay -= seconds;
        else
            Arrive();
    }

    protected virtual void Arrive()
    {
        if (ArrivalSound is not null)
            AudioManager.PlaySound(ArrivalSound);
        SceneObjectPoolManager.Return(Node);
    }
}

/// <summary>A diamond rings when it arrives, each of a flight higher than the one before.</summary>
public sealed class EffectDiamond : EffectFly
{
    // Half tones: with the sound's own D these are notes that all songs have.
    static readonly int[] steps = [0, 2, 5, 7, 12];

    /// <summary>Counted from 0.</summary>
    public int PlaceInFlight { get; set; }

    protected override void Arrive()
    {
        AudioManager.PlaySound("sfx_add_diamond", pitch: MathF.Pow(2, steps[PlaceInFlight % steps.Length] / 12f));
        base.Arrive();
    }
}
