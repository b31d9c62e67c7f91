using System.Numerics;

namespace Dwellory;

/// <summary>
/// The evening over the home map, which falls for the moments of the story that need it. A veil darkens all that stands there,
/// and what gives light by itself is laid over the veil as somebody lights it.
/// </summary>
public sealed class Evening : Component
{
    /// <summary>The veil lies before the whole map, and the lights before the veil.</summary>
    const float VeilZ = -5_000, LightZ = -10_000;

    /// <summary>How fast light spreads from a lantern to the windows around it, in world units a second.</summary>
    const float Pace = 5;

    const float MorningSeconds = 3;

    readonly Dictionary<string, SpriteAtlas?> atlases = [];
    readonly List<Node> dark = [], lit = [];
    Node? veil;

    Tween? end;

    /// <summary>It stays after the story, until the player builds, for which one needs to see the colours, or leaves home.</summary>
    bool stays;

    int chimes;

    /// <summary>The sun sets.</summary>
    /// <param name="isLit">All lights are lit as it does; otherwise they wait for <see cref="LightAround"/>.</param>
    public void Fall(float seconds, bool isLit, bool stays)
    {
        Clear();
        (this.stays, chimes) = (stays, 0);
        veil = Node.AddChild("Evening");
        veil.Position = new Vector3(0, 0, VeilZ);
        veil.Add<Veil>().Bind(Node);
        Fade(veil, 0, 1, seconds);
        foreach (var image in Node.GetAllInTree<Image>(hidden: false))
            if (FindLight(image) is { } sprite)
            {
                var light = image.Node.AddChild("Light");
                light.Position = new Vector3(0, 0, LightZ);
                light.Add<Image>().Sprite = sprite;
                light.Alpha = 0;
                dark.Add(light);
            }
        if (isLit)
            Light(Node.WorldPosition.AsVector2(), float.MaxValue);
    }

    /// <summary>A lantern lights up, and then what is dark around it, the nearest first.</summary>
    public void LightAround(Vector2 place, float reach)
    {
        LanternChime.Ring(chimes++);
        Light(place, reach);
    }

    void Light(Vector2 place, float reach)
    {
        foreach (var light in dark.ToList())
        {
            var away = Vector2.Distance(light.WorldPosition.AsVector2(), place);
            if (away > reach)
                continue;
            dark.Remove(light);
            lit.Add(light);
            // It catches, sinks and burns.
            Tween.Sequence(light, Fade(light, 0, 0.8f, 0.15f).After(away / Pace), Fade(light, 0.8f, 0.5f, 0.1f), Fade(light, 0.5f, 1, 0.35f));
        }
    }

    /// <summary>Day comes back.</summary>
    public void Break(float seconds = MorningSeconds)
    {
        if (veil is null || end is not null)
            return;
        foreach (var node in lit.Append(veil))
        {
            Tween.KillAll(node);
            Fade(node, node.Alpha, 0, seconds);
        }
        end = Tween.Later(seconds, Clear);
    }

    public void OnStoryEnd()
    {
        if (!stays)
            Break();
    }

    protected override void OnDisabled() => Clear();

    void Clear()
    {
        end?.Kill();
        end = null;
        foreach (var node in dark.Concat(lit).Append(veil).OfType<Node>())
        {
            Tween.KillAll(node);
            node.Destroy();
        }
        dark.Clear();
        lit.Clear();
        veil = null;
    }

    static Tween Fade(Node node, float from, float to, float seconds) =>
        Tween.Number(from, to, seconds, alpha => node.Alpha = alpha, node).With(Ease.SineInOut);

    /// <summary>What of a picture gives light by itself: the sprite of the same name in the atlas of lights.</summary>
    Sprite? FindLight(Image image)
    {
        if (image.Source?.Split('#') is not [var atlas, var name])
            return null;
        if (!atlases.TryGetValue(atlas, out var lights))
            atlases[atlas] = lights = AtlasConfigController.Instance.GetAtlasPath(SpriteAtlas.LightsOf(atlas)) is null ? null
                : ResourcesManager.Instance.LoadSpriteAtlasVariant(SpriteAtlas.LightsOf(atlas));
        return lights?.Find(name);
    }

    /// <summary>The dark itself: what was light sinks, and a mist rises that is thicker the farther up the hill.</summary>
    sealed class Veil : Component
    {
        /// <summary>Lower steps would not show.</summary>
        const int Steps = 50;

        static readonly Color Shade = Color.Parse(Dusk.Shade), Mist = Color.Parse(Dusk.Mist);

        Vector2 low, high;

        public void Bind(Node map) =>
            (low, high) = (map.Part("MinPosition").Position.AsVector2(), map.Part("MaxPosition").Position.AsVector2());

        protected override void Draw(Painter painter)
        {
            painter.DrawShade(new Area(low.X, low.Y, high.X - low.X, high.Y - low.Y), Shade);
            var height = (high.Y - low.Y) / Steps;
            for (var step = 0; step < Steps; step++)
                painter.DrawRect(new Area(low.X, low.Y + step * height, high.X - low.X, height),
                    Mist.WithAlpha(float.Lerp(Dusk.Near, Dusk.Far, (float)step / Steps)));
        }
    }
}
