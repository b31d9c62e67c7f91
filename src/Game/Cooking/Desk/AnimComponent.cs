namespace Dwellory;

/// <summary>
/// A utensil that several machines share: a ladle that goes from pot to pot, a bottle that fills cup after cup. It is
/// there to be seen and heard and never changes what a machine makes or when.
/// </summary>
public abstract class AnimComponent : BaseComponent
{
    const float FadeTime = 0.1f;

    [NotUsed] public string AnimNodeName { get; set; } = "";

    /// <summary>The machines that share it, each once.</summary>
    public List<CookComponent> Cooks { get; } = [];

    protected LevelCollection LevelCollection { get; private set; } = null!;

    /// <summary>Upgrade level of the machine that came first.</summary>
    protected int Level { get; private set; }

    protected Animator? Animator { get; private set; }
    protected bool IsInit { get; private set; }

    /// <summary>Instant cooking is too fast to be followed.</summary>
    protected bool IsTooFast => LevelCollection.LevelResult.UseInstantBoost;

    /// <summary>Adds a machine; the first one also decides how the utensil looks.</summary>
    public void TryInit(CookComponent cook, LevelCollection levelCollection, int level)
    {
        if (!Cooks.Exists(known => known.Node.Name == cook.Node.Name))
            Cooks.Add(cook);
        if (IsInit)
            return;
        (LevelCollection, Level) = (levelCollection, level);
        var look = LevelNodes.Choose(LevelNodes.ChooseLook(Node, levelCollection.LevelResult.UseSuperCookBoost), level);
        Animator = FindAnimator(look);
        Node.Active = true;
        OnInit();
        IsInit = true;
    }

    protected virtual Animator? FindAnimator(Node look) => Node.Get<Animator>();
    protected virtual void OnInit() { }

    /// <summary>Plays a clip, into which all parts glide from where the last one was broken off.</summary>
    protected void Play(string clip) => Animator?.Play(clip, FadeTime);

    public abstract void CookStartWorkEvent();
    public abstract void CookEndWorkEvent();

    public override void Tick(float dt) { }
    public override void Pause() => Animator?.Speed = 0;
    public override void Resume() => Animator?.Speed = 1;

    protected string ClipOf(string state, string map = "Map") => $"{map}{LevelCollection.MapId}_drink_{state}";
}
