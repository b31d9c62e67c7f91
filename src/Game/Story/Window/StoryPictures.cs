namespace Dwellory;

/// <summary>The pictures of the story window: the large panel with its numbered parts, a letter, and a background on either side.</summary>
sealed class StoryPictures
{
    public const int CGControlType_Show = 1, CGControlType_Hide = 2, CGControlType_OnlyCG = 3, CGControlType_AnimationShow = 4;
    public const int CGDisplayType_HideMask = 0, CGDisplayType_ShowMask = 1;
    public const int BGControlType_Show = 1, BGControlType_Hide = 2;
    public const string ANIM_APPEAR = "UIStory_ui_Appear", ANIM_DISAPPEAR = "UIStory_ui_Disappear";

    enum BGState { None, LeftFocus, LeftLoseFocus, RightFocus, RightLoseFocus }

    readonly Animator panel, backgrounds;
    readonly Image letter;

    // The main picture, then those of the numbered parts; the masks of those parts.
    readonly List<Image> images;
    readonly List<Node> masks = [];

    string? clip;
    int controlType;
    BGState bgState;

    public StoryPictures(Component window, Action onTapped)
    {
        (panel, backgrounds) = (window.Part<Animator>("UIStory_UI"), window.Part<Animator>("StoryBG"));
        letter = window.Part<Image>("ContentObjectImage");
        images = [panel.Part<Image>("CG")];
        for (var k = 1; images[0].Node.Find(k.ToString()) is { } part; k++)
        {
            images.Add(part.Part<Image>("CG"));
            masks.Add(part.Part("Mask"));
        }
        panel.InRealTime = backgrounds.InRealTime = true;
        panel.OnEvent(window, "end", ClosePanel);
        panel.Part<TouchArea>("CG/Tap").OnClick(window, onTapped);
        ClosePanel();
        HideBeside();
    }

    /// <summary>Hides the panel, and what lies on its picture: the next one begins without it.</summary>
    void ClosePanel()
    {
        (panel.Node.Active, clip) = (false, null);
        foreach (var image in images.Skip(1))
            image.Node.Parent!.Active = false;
    }

    /// <summary>The step shows the panel and no dialog; a tap on the picture goes on.</summary>
    public bool StandsAlone => controlType is CGControlType_OnlyCG or CGControlType_AnimationShow;

    /// <summary>The dusk behind the dialog is hidden. It stays so from step to step.</summary>
    public bool HidesMask { get; private set; }

    /// <summary>The picture "folder/file" of the story table, or null.</summary>
    public static Sprite? GetStorySprite(string name)
    {
        if (name.Split('/') is [var folder, var file])
            return ResourcesManager.Instance.GetSpriteVariant("UIStoryAtlas_" + folder, file);
        Log.Error("StoryConfigError: storyImage format must be: dirname/filename, error name: " + name);
        return null;
    }

    public void ShowPanel(StoryConfig row)
    {
        controlType = row.CgControlType;
        if (controlType == CGControlType_Hide)
            Hide(row.CgControlTarget == "" ? ["0"] : row.CgControlTarget.Split('#'));
        else if (controlType == CGControlType_Show || StandsAlone)
        {
            var hasOwnEntry = controlType == CGControlType_AnimationShow;
            if (clip == ANIM_DISAPPEAR)
                ClosePanel();
            panel.Node.Active = true;
            RefreshCGImage(row, forceHideMask: hasOwnEntry);
            images[0].Node.Rotation = row.CGImageRotation;
            Play(hasOwnEntry ? "UIStory_UI_CG_Appear" : ANIM_APPEAR);
            if (controlType == CGControlType_Show)
                HidesMask = row.CgDisplayType != CGDisplayType_ShowMask;
        }
    }

    void Hide(string[] targets)
    {
        foreach (var target in targets)
        {
            if (!int.TryParse(target, out var k))
                continue;
            if (k != 0)
                images.ElementAtOrDefault(k)?.Node.Parent!.Active = false;
            else
            {
                HidesMask = false;
                Play(ANIM_DISAPPEAR);
            }
        }
    }

    void RefreshCGImage(StoryConfig row, bool forceHideMask)
    {
        if (row.CgControlTarget == "")
        {
            images[0].Sprite = GetStorySprite(row.LetterImage);
            return;
        }
        var (targets, maskCodes, names) = (row.CgControlTarget.Split('#'), row.CgMaskControl.Split('#'), row.LetterImage.Split('#'));
        if (targets.Length != names.Length)
            Log.Error($"Story row {row.Id} names {names.Length} pictures for {targets.Length} places.");
        foreach (var (target, name) in targets.Zip(names))
        {
            if (!int.TryParse(target, out var k) || images.ElementAtOrDefault(k) is not { } image)
                continue;
            image.Node.Parent!.Active = true;
            masks.ElementAtOrDefault(k)?.Active = !forceHideMask && maskCodes.ElementAtOrDefault(k) is null or "" or "0";
            if ((image.Sprite = GetStorySprite(name)) is null)
                Log.Error("not found sprite: " + name);
            else if (k > 0)
                image.SetNativeSize();
        }
    }

    /// <summary>Plays a clip of the panel, unless it is the one that was played last.</summary>
    public void Play(string name)
    {
        if (clip != name)
            panel.Play(clip = name);
    }

    /// <summary>The player has seen a picture that stood alone.</summary>
    public void Dismiss()
    {
        if (controlType == CGControlType_OnlyCG)
            Play(ANIM_DISAPPEAR);
    }

    /// <summary>The story is over, whatever still shows.</summary>
    public void Leave()
    {
        HideBeside();
        if (panel.Node.Active)
            Play(ANIM_DISAPPEAR);
    }

    public void HideForScene()
    {
        HideBeside();
        if (!HidesMask)
            ClosePanel();
    }

    /// <summary>Shows the letter and the background that go with a line.</summary>
    public void ShowBeside(StoryConfig row, bool isRight)
    {
        if (row.CgControlType == 0 && (letter.Node.Active = row.LetterImage != ""))
        {
            letter.Sprite = GetStorySprite(row.LetterImage);
            letter.SetNativeSize();
            letter.Node.Rotation = row.CGImageRotation;
        }
        switch (row.BgImageControlType, bgState, isRight)
        {
            case (BGControlType_Show, _, _):
                // A background lies across from its speaker.
                var root = backgrounds.Part(isRight ? "BG_Left" : "BG_Right");
                root.Active = true;
                root.Part<Image>("BG_mask/replace_Image").Sprite = GetStorySprite(row.BgImage);
                Turn("Focus", isRight ? BGState.RightFocus : BGState.LeftFocus);
                break;
            case (BGControlType_Hide, _, _): HideBgImage(); break;
            case (0, BGState.RightLoseFocus, true): Turn("Focus", BGState.RightFocus); break;
            case (0, BGState.LeftFocus, true): Turn("LeftLoseFocus", BGState.LeftLoseFocus); break;
            case (0, BGState.RightFocus, false): Turn("RightLoseFocus", BGState.RightLoseFocus); break;
            case (0, BGState.LeftLoseFocus, false): Turn("Focus", BGState.LeftFocus); break;
        }
    }

    public void HideBeside()
    {
        letter.Node.Active = false;
        HideBgImage();
    }

    void HideBgImage()
    {
        Turn("Disappear", BGState.None);
        backgrounds.Part("BG_Left").Active = backgrounds.Part("BG_Right").Active = false;
    }

    void Turn(string trigger, BGState state)
    {
        backgrounds.Trigger(trigger);
        bgState = state;
    }
}
