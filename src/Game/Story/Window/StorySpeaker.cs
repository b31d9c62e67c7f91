/*
 * Drives the figure, name plate and emotion sign on one side of the dialog. For a line, Speak
 * fills the side and loads a figure if the name has changed, then StepForward picks the clip; the
 * side that listens gets Listen and StepBack. The mode remembers which clip was played last, so
 * that the next call can tell a first entrance from a return, and a bright figure from a dark one.
 * Reset empties the side at once, while Leave plays it out.
 */
namespace Dwellory;

/// <summary>One side of the story window: whoever stands there, with their name plate and the sign of their emotion.</summary>
sealed class StorySpeaker
{
    public const float UsualSpeed = 1.8f;

    const float HurriedSpeed = 20;
    const float DarkenSeconds = 0.15f;

    /// <summary>In which one gesture passes into the next.</summary>
    const float GlideSeconds = 0.2f;

    static readonly Color Dark = new(0.8f, 0.76f, 0.84f);

    enum TalkMode { None, FirstShow, Show, Darken, ShowToEnd, DarkenToEnd }

    /// <summary>
    /// Indexed by TalkMode, so the two must keep the same order: Darken is 3 and takes
    /// NPC_disappear_1. The same string names the frame's clip and the plate's trigger.
    /// </summary>
    static readonly string[] Clips = ["", "NPC_appear_1", "NPC_appear_2", "NPC_disappear_1", "NPC_disappear_2", "NPC_disappear_3"];

    // By the row's EmotionType, from 1.
    static readonly string[] Emotions = ["SurprisedImage", "DoubtImage", "NewIdeaImage"];

    readonly Animator frame, plate;
    readonly Node holder, emoticons;
    readonly Label name;
    Node? body, mouth;
    Figure? figure;
    string? npcName;
    TalkMode mode;

    /// <param name="startTyping">Called by the clips when the speaker has arrived.</param>
    public StorySpeaker(Component window, string side, Action startTyping)
    {
        (frame, plate) = (window.Part<Animator>(side), window.Part<Animator>(side + "_UI"));
        (holder, emoticons) = (window.Part(side + "/LeftNpc"), window.Part(side + "/LeftNpc/EmoticonsGroup"));
        name = window.Part<Label>(side + "_UI/ContentBg/LeftNpcName/ImageBg/NpcName");
        frame.InRealTime = plate.InRealTime = true;
        NPCTalkAnimationScript.Bind(window, frame, startTyping);
    }

    /// <summary>Nobody stands here.</summary>
    public void Reset()
    {
        DropFigure();
        mode = TalkMode.None;
        holder.Active = plate.Node.Active = false;
    }

    /// <summary>Lets somebody say a row here. True when they have only just come.</summary>
    public bool Speak(StoryNpcConfig? npc, StoryConfig row)
    {
        // Compares with the name that LoadFigure keeps. After a failed load that name is null, so
        // the speaker's next line counts as new and the load is tried again.
        var isNew = npc?.Npc != npcName;
        if (isNew)
            LoadFigure(npc);
        holder.Active = true;
        plate.Node.Active = npc is not null;
        name.Text = npc is null ? "" : LocalizationManager.Instance.GetLocalizedString(npc.NpcName);
        emoticons.Active = true;
        foreach (var (i, emotion) in Emotions.Index())
        {
            // Shown anew, so that it pops again.
            emoticons.Part(emotion).Active = false;
            // An EmotionType of 2 shows DoubtImage; 0 shows none of the three.
            emoticons.Part(emotion).Active = row.EmotionType == i + 1;
        }
        if (figure is null)
            return isNew;

        var gesture = $"NPC_{npcName}_{row.NpcEmotion}";
        if (figure.Has(gesture))
            figure.Play(gesture, loop: false, fade: GlideSeconds);
        else
            Log.Error($"Story row {row.Id}: the figure has no clip '{gesture}'.");
        AudioManager.PlayInTurn("sfx_story_" + npcName);
        return isNew;
    }

    /// <summary>The other side speaks.</summary>
    public void Listen(bool isGone)
    {
        emoticons.Active = plate.Node.Active = false;
        holder.Active = !isGone;
        MoveMouth(false);
    }

    public void StepForward(bool isNew) => Play(mode == TalkMode.None || isNew ? TalkMode.FirstShow : TalkMode.Show);

    public void StepBack()
    {
        // A side that is empty or already dark has nothing to step back from.
        if (mode is not (TalkMode.FirstShow or TalkMode.Show))
            return;
        if (figure?.Has("listen") == true)
            figure.Play("listen", loop: false, fade: GlideSeconds);
        Play(TalkMode.Darken);
    }

    /// <summary>
    /// The clip depends on how the figure stands: a dark one goes with DarkenToEnd, a bright one
    /// with ShowToEnd, and an empty side plays nothing.
    /// </summary>
    public void Leave()
    {
        emoticons.Active = false;
        MoveMouth(false);
        if (mode != TalkMode.None)
            Play(mode == TalkMode.Darken ? TalkMode.DarkenToEnd : TalkMode.ShowToEnd);
    }

    /// <summary>
    /// Lasts until the next Play, which sets the usual speed again. The event that starts the
    /// typing lies in these clips, so it comes sooner too.
    /// </summary>
    public void Hurry() => frame.Speed = plate.Speed = HurriedSpeed;

    public void MoveMouth(bool isOpen) => mouth?.Active = isOpen;

    void Play(TalkMode next)
    {
        mode = next;
        frame.Speed = plate.Speed = UsualSpeed;
        frame.Play(Clips[(int)next]);
        plate.Trigger(Clips[(int)next]);
        if (body is null || next > TalkMode.Darken)
            return;
        var parts = body.GetAllInTree<Image>();
        // Starts from the colour the first image has now, so that a fade cut short goes on without
        // a jump. The body needs at least one image.
        var (from, to) = (parts[0].Color, next == TalkMode.Darken ? Dark : Color.White);
        Tween.KillAll(body);
        Tween.Number(0, 1, DarkenSeconds, share => parts.ForEach(part => part.Color = Color.Mix(from, to, share)), body).InRealTime();
    }

    /// <summary>
    /// The emotion sign goes to the inner side: with the figure at X 0 and the tip at 40, a frame
    /// left of zero puts it at 40, a frame right of zero at -40.
    /// </summary>
    void LoadFigure(StoryNpcConfig? npc)
    {
        DropFigure();
        if ((npcName = npc?.Npc) is null)
            return;
        var path = $"CommonNPC/{npc!.NpcUnlockArea}/NPC_{npc.Npc}";
        body = ResourcesManager.Instance.LoadResource<Template>(path)?.Create(holder);
        if ((figure = body?.GetInTree<Figure>()) is null)
        {
            Log.Error($"The speaker '{path}' is missing.");
            DropFigure();
            return;
        }
        body!.MoveToBack();
        mouth = body.FindDeep("talk");
        figure.Clear();
        figure.Play("breathe", track: 1);
        // The sign stands on the side of the head that faces the middle.
        if (body.Find("EmotionTip") is { } tip)
            emoticons.Move(figure.Node.Position.X - MathF.Sign(frame.Node.Position.X) * tip.Position.X, tip.Position.Y);
    }

    void DropFigure()
    {
        body?.Active = false;
        body?.Destroy();
        (body, mouth, figure, npcName) = (null, null, null, null);
    }
}

/// <summary>The events in a speaker's clips: the line begins to type when the speaker has arrived.</summary>
static class NPCTalkAnimationScript
{
    public static void Bind(Component window, Animator animator, Action startTyping)
    {
        animator.OnEvent(window, "Text_appear1", startTyping);
        animator.OnEvent(window, "Text_appear_2", startTyping);
    }
}
