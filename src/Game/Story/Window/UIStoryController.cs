/*
 * Plays a story one row at a time. PlayDialogStory stores the row and its callback; the first line
 * fades the window in until the animator's start_talk event, later ones go straight to
 * EnterTalkMode. There the speakers change places, a clip event or a direct call starts the
 * typing, and OnUpdate reveals the text. A tap completes the line, hurries the speakers or calls
 * Next, which hands control back through the callback. EndDialogStory fades the window out, and
 * the animator's end event closes it.
 */
namespace Dwellory;

/// <summary>The story window: two speakers, and a line that types itself and waits for a tap.</summary>
public sealed class UIStoryController : UIWindow
{
    public const string Path = "UIStory/UIStory";

    const float ClickGap = 0.2f;
    const float SecondsPerCharacter = 0.015f;
    const float SecondsBeforeFadeOut = 0.5f, SecondsOfHiding = 0.25f;
    const string TaskNoticePath = "UI/UITask/UITaskNotice";

    /// <summary>
    /// STATE_INVALID means that no dialog is on view, before the first line or after Hide, so the
    /// next line has to fade in. STATE_FADEIN waits for start_talk.
    /// </summary>
    public enum UIState { STATE_INVALID, STATE_FADEIN, STATE_STORY, STATE_FADEOUT, End }

    /// <summary>
    /// NONE covers both a line that waits for its speaker and one that is complete; inNpcAnimation
    /// tells them apart.
    /// </summary>
    public enum UISubState { NONE, TYPING, ENDACTION }

    Animator animator = null!;
    StorySpeaker left = null!, right = null!;
    StorySpeaker? speaking;
    StoryPictures pictures = null!;
    StoryBackdrop backdrop = null!;
    UIStoryDialogRoot dialog = null!;
    Label text = null!;
    Node arrow = null!, lastMark = null!, mask = null!, skipButton = null!, taskHolder = null!;
    UITaskNoticeComponent? taskNotice;

    StoryConfig? config;
    StoryNpcConfig? npc;
    Action? nextCallback;
    Flow? fadingOut;
    Tween? hiding;
    bool inNpcAnimation;
    float typed, clickTick;

    public UIState State { get; private set; }
    public UISubState SubState { get; private set; }

    /// <summary>A tap on the window does something: it completes the line or goes on.</summary>
    public bool WaitsForTap => nextCallback is not null && IsAwake && (pictures.StandsAlone || State == UIState.STATE_STORY);

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.HideOther;
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        animator = this.Part<Animator>("");
        animator.Speed = StorySpeaker.UsualSpeed;
        // The clips call these two events by the method names, so renaming a method here cuts it
        // off from its event.
        animator.OnEvent(this, nameof(start_talk), start_talk);
        animator.OnEvent(this, nameof(end), end);
        (left, right) = (new(this, "Left", StartTyping), new(this, "Right", StartTyping));
        pictures = new StoryPictures(this, OnCGImageClicked);
        backdrop = this.Part<StoryBackdrop>("Backdrop");
        dialog = new UIStoryDialogRoot(Node);
        text = this.Part<Label>("ContentText");
        (arrow, lastMark, mask, taskHolder) = (this.Part("ArrowImage"), this.Part("LastImage"), this.Part("MaskNode"), this.Part("Task"));
        skipButton = this.Part("SkipButton");
        this.Bind("SkipButton", OnSkipBtnClicked);
        this.Part<TouchArea>("MaskButton").OnClick(this, OnMaskBtnClicked);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        // A picture that stood alone may have left these nodes switched off.
        dialog.ShowFrame();
        text.Text = "";
        skipButton.Active = arrow.Active = lastMark.Active = false;
        left.Reset();
        right.Reset();
    }

    protected override void OnRecycle()
    {
        EndHiding();
        left.Reset();
        right.Reset();
        backdrop.Clear();
        taskHolder.DestroyChildren();
        animator.Release();
    }

    /// <summary>Shows one step; the callback comes when the player goes on.</summary>
    public void PlayDialogStory(StoryConfig config, Action nextCallback)
    {
        (this.config, this.nextCallback, clickTick) = (config, nextCallback, 0);
        // Finishes a hiding that is still fading. Left alone, it would switch the window off in
        // the middle of the new step.
        if (hiding is not null)
            Hide();
        Node.Active = true;
        if (State == UIState.STATE_FADEOUT)
        {
            // The next story has come before the last one had faded.
            fadingOut?.End();
            left.Reset();
            right.Reset();
            (State, speaking) = (UIState.STATE_INVALID, null);
        }
        backdrop.Blur();
        // Comes before the checks below: StandsAlone and HidesMask read what this call sets.
        pictures.ShowPanel(config);
        // State stays as it is here. If a story opens with a lone picture, the first line after it
        // therefore still finds STATE_INVALID and fades in.
        if (pictures.StandsAlone)
        {
            if (State == UIState.STATE_INVALID)
                animator.Release();
            left.Reset();
            right.Reset();
            dialog.Hide(keepsMask: config.CgDisplayType == StoryPictures.CGDisplayType_ShowMask);
            (speaking, SubState) = (null, UISubState.NONE);
            return;
        }
        // A row with an empty Npc keeps the speaker set before. An unknown name sets npc to null,
        // and the line is then spoken without a name plate.
        if (config.Npc != "" && !Config.Stories.StoryNpcConfigDict.TryGetValue(config.Npc, out npc))
            Log.Error($"Story row {config.Id}: nobody is called '{config.Npc}'.");
        mask.Active = !pictures.HidesMask;
        skipButton.Active = config.CanSkipAll;
        // During STATE_FADEIN neither branch runs; start_talk will take the row stored above.
        if (State == UIState.STATE_INVALID)
        {
            (State, SubState) = (UIState.STATE_FADEIN, UISubState.NONE);
            text.Node.Active = arrow.Active = lastMark.Active = false;
            animator.Play("UIStory_appear");
        }
        else if (State == UIState.STATE_STORY)
            EnterTalkMode(config);
    }

    void start_talk()
    {
        State = UIState.STATE_STORY;
        if (config is not null && !pictures.StandsAlone)
            EnterTalkMode(config);
    }

    /// <summary>
    /// HeadPos 0 puts the speaker on the left, any other value on the right. A row whose text comes
    /// out empty leaves the former text in place.
    /// </summary>
    void EnterTalkMode(StoryConfig row)
    {
        var (side, other) = row.HeadPos == 0 ? (left, right) : (right, left);
        var isNewFigure = side.Speak(npc, row);
        other.Listen(isGone: row.CloseOther == 1);
        if (LocalizationManager.Instance.GetLocalizedString(row.Content) is { Length: > 0 } line)
            text.Text = line;
        (typed, text.VisibleCharacters, SubState) = (0, 0, UISubState.NONE);
        arrow.Active = lastMark.Active = false;
        pictures.ShowBeside(row, isRight: side == right);
        // With a change of speaker or figure, the arrival clip calls StartTyping through its
        // event. The same speaker going on plays no such clip, so the typing is started directly.
        if (side != speaking || isNewFigure)
        {
            inNpcAnimation = true;
            other.StepBack();
            side.StepForward(isNewFigure);
        }
        else
            StartTyping();
        speaking = side;
    }

    /// <summary>
    /// Clip events can still arrive once the window is fading out or hidden; the check on State
    /// keeps them from starting the line.
    /// </summary>
    void StartTyping()
    {
        if (State == UIState.STATE_STORY)
            (SubState, inNpcAnimation, text.Node.Active) = (UISubState.TYPING, false, true);
    }

    /// <summary>
    /// Reached when the last character is out or when a tap cuts the typing short. The limit of -1
    /// shows the whole text, and a NextId of 0 or less brings the last mark instead of the arrow.
    /// </summary>
    void FinishTyping()
    {
        (SubState, text.VisibleCharacters) = (UISubState.NONE, -1);
        arrow.Active = config!.NextId > 0;
        lastMark.Active = !arrow.Active;
        speaking?.MoveMouth(false);
    }

    protected override void OnUpdate(float seconds)
    {
        // Counted in every state, because taps on a lone picture check it as well.
        clickTick += Time.RealDelta;
        if (State != UIState.STATE_STORY || SubState != UISubState.TYPING)
            return;
        // Real time, so a changed time scale doesn't matter: a frame of 0.03 seconds adds two
        // characters, and a line of 40 takes 0.6 seconds.
        typed += Time.RealDelta / SecondsPerCharacter;
        text.VisibleCharacters = (int)typed;
        // The mouth changes every seven characters: open for 0 to 6, shut for 7 to 13, open again
        // from 14.
        speaking?.MoveMouth((int)typed / 7 % 2 == 0);
        if (typed >= text.Text.Length)
            FinishTyping();
    }

    void OnMaskBtnClicked()
    {
        if (State != UIState.STATE_STORY || nextCallback is null)
            return;
        // Such a row goes on at the first tap, with no wait for the click gap or the typing.
        if (config is { StoryType: StoryType.SHOW_CG_IMAGE, CgControlType: StoryPictures.CGControlType_Show })
        {
            Next();
            return;
        }
        if (clickTick < ClickGap)
            return;
        clickTick = 0;
        if (SubState == UISubState.TYPING)
            FinishTyping();
        else if (inNpcAnimation)
        {
            // One side may be arriving while the other steps back. The tap only speeds them up;
            // the line still types afterwards.
            left.Hurry();
            right.Hurry();
        }
        else
        {
            if (taskNotice.Alive())
                taskNotice.Disappear();
            AudioManager.PlaySound("sfx_button_s");
            Next();
        }
    }

    void OnSkipBtnClicked()
    {
        pictures.HideBeside(); // the line that would put it away may be left out
        GameMain.App.StoryMgr.Skip();
    }

    void OnCGImageClicked()
    {
        // The second half of a double click on the line before must not put the picture away.
        if (!pictures.StandsAlone || nextCallback is null || clickTick < ClickGap)
            return;
        pictures.Dismiss();
        // Must come before Next, whose callback may start a step that sets these nodes itself;
        // restoring them later would undo that.
        dialog.Resume();
        Next();
    }

    /// <summary>Ends the step.</summary>
    public void Next()
    {
        // Cleared before the call, because the callback may play the next step and store a new
        // one. It also keeps a step from ending twice.
        var callback = nextCallback;
        nextCallback = null;
        callback?.Invoke();
    }

    [NotUsed] public void ChangeCGAnimator(string name) => pictures.Play(name);

    /// <summary>Lets the map show clearly again, until the next line: something is about to happen on it.</summary>
    public void ShowMap() => backdrop.Sharpen();

    /// <summary>Shows the notice of the task that a row names.</summary>
    public void ShowTaskInfo(StoryConfig config)
    {
        taskHolder.DestroyChildren();
        taskNotice = ResourcesManager.Instance.LoadResource<Template>(TaskNoticePath)?.Create(taskHolder).Add<UITaskNoticeComponent>();
        if (int.TryParse(config.StepFinishActionParam1, out var taskId))
            taskNotice?.SetData(taskId);
    }

    /// <summary>Gets out of the way of a scene on the map. The next line fades in anew.</summary>
    public void OnPlayDecorationStory()
    {
        // Read before State is overwritten: a window that shows a line fades away, any other is
        // hidden at once. Without a callback, taps do nothing meanwhile.
        var isSeen = State == UIState.STATE_STORY;
        (State, speaking, nextCallback) = (UIState.STATE_INVALID, null, null);
        if (isSeen)
            hiding = Node.FadeTo(0, SecondsOfHiding).InRealTime().Then(Hide);
        else
            Hide();
    }

    void Hide()
    {
        EndHiding();
        left.Reset();
        right.Reset();
        pictures.HideForScene();
        backdrop.Clear();
        taskHolder.DestroyChildren();
        Node.Active = false;
    }

    /// <summary>
    /// Brings the alpha back to 1, or the window would stay transparent when it is next shown.
    /// </summary>
    void EndHiding()
    {
        hiding?.Kill();
        (hiding, Node.Alpha) = (null, 1);
    }

    /// <summary>
    /// With no dialog on view there is nothing to fade, so the window closes at once. A second call
    /// during the fade does nothing.
    /// </summary>
    public void EndDialogStory()
    {
        nextCallback = null;
        if (!IsAwake || State == UIState.STATE_INVALID)
            end();
        else if (State != UIState.STATE_FADEOUT)
            fadingOut = Run(FadeOut);
    }

    /// <summary>
    /// STATE_FADEOUT comes first, since it stops the typing and the taps. The task ends when the
    /// last clip starts; the closing itself waits for the end event.
    /// </summary>
    async Task FadeOut()
    {
        (State, SubState) = (UIState.STATE_FADEOUT, UISubState.ENDACTION);
        text.Node.Active = arrow.Active = lastMark.Active = skipButton.Active = false;
        pictures.Leave();
        backdrop.Sharpen();
        left.Leave();
        right.Leave();
        _ = animator.Play("UIStory_sink");
        await Wait.RealSeconds(SecondsBeforeFadeOut);
        _ = animator.Play("UIStory_disappear");
    }

    void end()
    {
        State = UIState.End;
        Close();
    }

    /// <summary>The pictures of an area's speakers, if it has an atlas of its own. The resources keep what they have loaded.</summary>
    [NotUsed]
    public static SpriteAtlas? GetNpcAtlas(int areaId) => ResourcesManager.Instance.LoadSpriteAtlasVariant("CommonNPCAtlas_" + areaId);
}
