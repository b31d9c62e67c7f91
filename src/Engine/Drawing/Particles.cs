/*
 * Simulates and draws one effect in a list of structs that is changed in place. Play loads the
 * style and owes its burst; OnUpdate moves the living, adds what the rate brings and lets Emit
 * turn whole debts into particles; Draw works out size and opacity from age. Particles keep no
 * style of their own, so after Play with another Style those still flying follow the new drag,
 * gravity, growth and fade.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Dwellory.Engine;

/// <summary>
/// Throws many small sprites from the object's rectangle, or from its place. It starts when the object is shown, and again
/// with <see cref="Play"/>.
/// </summary>
public sealed class Particles : Component
{
    struct Particle
    {
        public Sprite Sprite;
        public Color Color;
        public Vector2 Position, Velocity;
        public float Age, Life, Turn, Spin, Scale;
    }

    readonly List<Particle> living = [];
    ParticleStyle look = ParticleStyle.None;
    Sprite?[] sprites = [];
    float time;
    /// <summary>
    /// Particles due but not yet thrown, with the fraction: without a burst, a rate of 20 adds 0.32
    /// in 0.016 seconds, so the fourth such step brings the first one.
    /// </summary>
    float owed;
    float waited;

    /// <summary>The name of the style: "confetti", "sparkles".</summary>
    public string Style { get; set; } = "";

    /// <summary>True while new ones come.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>True while there is something to see.</summary>
    public bool IsBusy => IsPlaying || living.Count > 0;

    /// <summary>Starts from the beginning. Those that still fly fly on.</summary>
    public void Play()
    {
        look = Stage.Styles.Particle(Style);
        sprites = [.. look.Sprites.Select(Sprites.Find)];
        (time, owed, waited) = (0, look.Burst, 0);
        // Emit picks an index from the sprites, so an empty list must not play.
        IsPlaying = sprites.Length > 0;
        Emit();
    }

    /// <summary>Lets no more come.</summary>
    public void Stop() => IsPlaying = false;

    public void Clear()
    {
        Stop();
        living.Clear();
    }

    protected override void OnEnabled() => Play();
    protected override void OnDisabled() => Clear();

    protected internal override void OnUpdate(float seconds)
    {
        waited += seconds;
        // An endless emitter sits out the updates between steps; their seconds gather in waited,
        // and the next step moves by all of them at once.
        if (IsPlaying && look is { Rate: > 0, Duration: <= 0 } && !EndlessMotion.Steps)
            return;
        (seconds, waited) = (waited, 0);
        Move(seconds);
        if (!IsPlaying)
            return;
        time += seconds;
        owed += look.Rate * seconds;
        Emit();
        // Without a rate the burst was all, so it stops at the first update; IsBusy holds until
        // the last one dies.
        if (look.Rate <= 0 || look.Duration > 0 && time >= look.Duration)
            Stop();
    }

    void Emit()
    {
        var area = Node.Rect?.Area ?? default;
        for (; IsPlaying && owed >= 1; owed--)
            if (sprites[Stage.Random.Next(sprites.Length)] is { } sprite)
                living.Add(Throw(sprite, area));
    }

    Particle Throw(Sprite sprite, Area area)
    {
        var random = Stage.Random;
        var (up, right) = MathF.SinCos(look.Angle.Pick(random) * (MathF.PI / 180));
        return new Particle
        {
            Sprite = sprite,
            Color = look.Colors[random.Next(look.Colors.Count)],
            Position = new Vector2(area.X + area.Width * random.NextSingle(), area.Y + area.Height * random.NextSingle()),
            Velocity = new Vector2(right, up) * look.Speed.Pick(random),
            Life = MathF.Max(0.01f, look.Life.Pick(random)),
            Spin = look.Spin.Pick(random),
            Turn = look.Spin == default ? 0 : random.Next(360),
            Scale = look.Scale.Pick(random),
        };
    }

    /// <summary>
    /// Survivors are copied forward over the dead, in order, and the tail is cut off. Nothing may
    /// be added to the list while the span is in use.
    /// </summary>
    void Move(float seconds)
    {
        var kept = 0;
        var all = CollectionsMarshal.AsSpan(living);
        foreach (ref var one in all)
        {
            one.Age += seconds;
            if (one.Age >= one.Life)
                continue;
            // Without the floor a long step would turn the flight round: drag 3 over 0.5 seconds
            // gives 1 - 1.5 = -0.5.
            one.Velocity *= MathF.Max(0, 1 - look.Drag * seconds);
            one.Velocity.Y -= look.Gravity * seconds;
            one.Position += one.Velocity * seconds;
            one.Turn += one.Spin * seconds;
            all[kept++] = one;
        }
        CollectionsMarshal.SetCount(living, kept);
    }

    protected internal override void Draw(Painter painter)
    {
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(living))
        {
            var share = one.Age / one.Life;
            var scale = one.Scale * (1 + (look.Growth - 1) * share);
            painter.DrawSprite(one.Sprite, one.Position, one.Turn, scale, one.Color.WithAlpha(one.Color.A * Opacity(share)));
        }
    }

    /// <summary>
    /// With Out at 0.3, a share of 0.85 gives 0.15 / 0.3 = 0.5. Where both fades overlap, the lower
    /// value counts.
    /// </summary>
    float Opacity(float share)
    {
        var shown = look.Fade.In > 0 ? MathF.Min(1, share / look.Fade.In) : 1;
        return look.Fade.Out > 0 ? MathF.Min(shown, (1 - share) / look.Fade.Out) : shown;
    }
}
